// The lists of an account with 3,000 cards, 1,000 pieces of equipment and 500 characters, from bytes to
// items.
#include <benchmark/benchmark.h>

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/owned/inventory.h"
#include "net/game/dispatch.h"
#include "net/messages/owned_items.h"

namespace {

using Pages = std::vector<std::pair<int32_t, std::vector<uint8_t>>>;

// Each page holds as many items as a new Reply has in itemlList, and seq runs on from page to
// page, so no two items of a list share one. Pages are always filled: a total that is no multiple
// of the page size would yield items beyond it.
template <class Reply>
void addPages(Pages& pages, int32_t total, auto idOf) {
  for (int64_t seq = 0; seq < total;) {
    Reply page;
    page.maxCount = total;
    for (auto& item : page.itemlList) {
      item.seq = ++seq;
      item.*idOf = 1;
    }
    pages.emplace_back(Reply::ID, page.Encoding());
  }
}

void takeInAHoardersLists(benchmark::State& state) {
  engine::World world;
  Pages pages;
  addPages<P_GC_USER_ITEM_CHARACTER_LIST>(pages, 500, &USER_ITEM_CHARACTER::iteminfo_char_ID);
  addPages<P_GC_USER_ITEM_GOODS_LIST>(pages, 1000, &USER_ITEM_GOODS::iteminfo_ID);
  addPages<P_GC_USER_ITEM_SKILLCARD_LIST>(pages, 3000, &USER_ITEM_SKILL::iteminfo_skill_ID);
  DataManager::get().LoadData();
  for (auto _ : state) {
    // Without this, later passes would meet the items of earlier ones. It is part of the measured
    // time.
    dropGameState();
    global().ownRecords().OwnerInfo.accountSeq = 1;
    for (const auto& [type, bytes] : pages) net::receive(net::Line::game, type, bytes);
  }
  const Inventory& owned = inventory();
  // 500 + 1000 + 3000 = 4500; only what the last pass left is counted.
  if (owned._characterList.size() + owned._lstGoods.size() + owned._skillCardList.size() != 4500)
    state.SkipWithError("items were lost");
}
BENCHMARK(takeInAHoardersLists)->Unit(benchmark::kMillisecond);

}  // namespace
