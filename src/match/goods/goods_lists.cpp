/*
 * Shows up to four of a player's goods side by side, in two ways. The strip is opened by
 * ShowAsync, fed through AddData and closed by HideAsync, which first waits for the queues in
 * datas_ to run empty. Each place has its own queue and its own playSlot routine. The list gets
 * all its goods in one call and hides itself after three seconds, while its clip switches the
 * shields of the places in defended_ on and off.
 */
#include "match/goods/goods_lists.h"

#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

using engine::Routine;
using Stream = UIUpdateGoodsCountStream;
using List = UPDATE_GOODS_LIST_ACTIVE_COUNT;

namespace {

const TemplateClass<Stream> stream{"UIUpdateGoodsCountStream", "UPDATE_GOODS_LIST_ACTIVE_COUNT_NEW"};
const TemplateClass<List> list{"UPDATE_GOODS_LIST_ACTIVE_COUNT",
                               "UPDATE_GOODS_LIST_ACTIVE_COUNT",
                               {{"OnPlay_EffGoodsCountDefense", &List::OnPlay_EffGoodsCountDefense},
                                {"OnFinish_EffGoodsCountDefense", &List::OnFinish_EffGoodsCountDefense}}};

void nameOwner(engine::Object& display, const Player& player) {
  writePart(display, "txt_owner", text::of("goods_of_player", player.NickName()));
}

}  // namespace

// --- the strip that stays

Routine Stream::ShowAsync(const ingame_main& main, const Player& player) {
  // The routines hold references into datas_ and pop from it, so they must end before the queues
  // are emptied.
  stop("playSlot");
  datas_ = {};
  nameOwner(object(), player);
  for (int32_t slot = 0; slot < shownGoodsSlots; ++slot) {
    showGoods(*items_[slot], goodsOf(player, wornInSlot(player, slot)),
              main.IsMasteryAbilityGoodsCoverUp(slot, player));
    // A routine stopped halfway may have left its shield on.
    showDefence(*items_[slot], false);
  }
  object().setActive(true);
  co_await util::WaitAnimation(object(), "ingame_UPDATE_GOODS_LIST_ACTIVE_COUNT_NEW_IN");
}

Routine Stream::HideAsync() {
  if (!isVisible()) co_return;
  // An entry leaves its queue only after it has been shown, so empty queues mean that all has been
  // played.
  co_await engine::until(
      [this] { return std::ranges::all_of(datas_, [](auto& one) { return one.empty(); }); });
  co_await util::DelayDeactiveByAnimation(object(), "ingame_UPDATE_GOODS_LIST_ACTIVE_COUNT_NEW_OUT");
}

void Stream::AddData(int32_t index, GoodsDatas data) {
  if (index < 0 || index >= shownGoodsSlots || !isVisible()) return;
  datas_[index].push_back(std::move(data));
  // The entry being played still counts, so size 1 means that no routine runs for this place. A
  // second entry makes the size 2 and is picked up by the running loop.
  if (datas_[index].size() == 1) start(playSlot(index), "playSlot");
}

Routine Stream::playSlot(int32_t index) {
  constexpr float punch = 0.5f, shown = 0.7f;
  engine::Object& place = *items_[index];
  // The pop comes after the wait. Popping earlier would let AddData start a second routine on the
  // same square.
  for (auto& waiting = datas_[index]; !waiting.empty(); waiting.pop_front()) {
    const GoodsDatas entry = waiting.front();
    auto& square = showGoods(place, entry.goods, entry.isBlind);
    showDefence(place, entry.isMasteryProtection);
    const bool isSeal = entry.streamType == StreamType::SEAL;
    if (!isSeal) engine::Tween::punch(square.object(), {10, 0, 0}, punch, 50).start();
    co_await util::DelayDeactive(isSeal ? *square.SealEffect : *square.DecreaseEffect, shown);
    showDefence(place, false);
  }
}

// --- the list that goes by itself

Routine List::Show(const ingame_main& main, const Player& player, std::vector<GoodsListAlertParam> goods) {
  // Takes off the shields of an earlier showing before defended_ is filled again.
  OnFinish_EffGoodsCountDefense();
  nameOwner(object(), player);
  bool isAnyShown = false;
  for (size_t row = 0; row < shownGoodsSlots; ++row) {
    // Rows beyond the end of the vector name no goods and are hidden, as are goods the player
    // doesn't wear.
    const ITEM_GOODS* named = row < goods.size() ? goods[row].itemGoods : nullptr;
    const WornGoods worn = named ? findWorn(player, named->itemInfoID) : WornGoods{};
    items_[row]->setActive(bool(worn));
    if (!worn) continue;
    isAnyShown = true;
    auto& square =
        showGoods(*items_[row], goodsOf(player, worn), main.IsMasteryAbilityGoodsCoverUp(worn.slot, player));
    square.DecreaseEffect->setActive(!goods[row].isSameActiveCount);
    if (goods[row].isMasteryProtection) defended_.emplace_back(*items_[row]);
  }
  if (!isAnyShown) co_return;
  object().setActive(true);
  // Comes after the loop, when it is settled which places are active.
  grid_->get<widget::Grid>()->reposition();
  playClips(object(), "ingame_UPDATE_GOODS_LIST_ACTIVE_COUNT");
  co_await util::DelayDeactive(object(), 3);
}

void List::OnPlay_EffGoodsCountDefense() {
  for (const auto& place : defended_) showDefence(*place, true);
}

void List::OnFinish_EffGoodsCountDefense() {
  // The exchange empties the vector, so a second call does nothing.
  for (const auto& place : std::exchange(defended_, {})) showDefence(*place, false);
}
