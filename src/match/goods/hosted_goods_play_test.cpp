// A player walks round the board with a piece that pays at the start.
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "servers/match/hosted_match.h"
#include "testing/playing.h"

namespace {

struct WornInAMatch : Playing {};

TEST_F(WornInAMatch, ABootIsPaidForAtTheStart) {
  constexpr int32_t boot = 22;
  auto& row = edit(*tables()._itemGoodsMap.find(boot));
  // The row is changed before the match is asked for, so the match already starts with this rate.
  row.rate.fill("100,12");
  player().equip.goodsList = {};
  player().equip.goodsList.goodsList[0] = {.seq = -1, .iteminfo_ID = boot};
  askForPracticeMatch();
  engine::Ref<ingame_main> main;
  waitUntil([&] { return (main = world().findComponent<ingame_main>()) && main->_isLoadEnd; }, 30);
  waitUntil([&] { return main->isIdle() && main->IsOwnerTurn(); }, 120);
  pass(1.2);
  auto& match = *servers::HostedMatch::of(player());
  // The dice are set once for both throws.
  match.diceNum1 = match.diceNum2 = 6;  // to the reward block, and then to the start
  main->OnDiceButton(0, false);
  pass(1);
  waitUntil([&] { return main->isIdle() && main->IsOwnerTurn(); }, 60);
  pass(1);
  // Read after the first throw has settled, so that whatever it paid is not part of the sum
  // compared below.
  const int64_t before = match.infoOf(player().id)._playMoney;
  main->OnDiceButton(0, false);
  waitFor("@goods_winged_boot");
  pass(0.5);
  picture("boot_at_work");
  EXPECT_FALSE(shows("@emotion_start")) << "which stands in the same place";
  // The match on the server has the money as soon as the boot is seen at work. The viewer's own
  // figure may follow later, which is why the next check waits for it instead of comparing at
  // once.
  EXPECT_EQ(match.infoOf(player().id)._playMoney, before + 1'200'000);
  waitUntil([&] { return main->Viewer()->PlayMoney == before + 1'200'000; }, 30);
  picture("boot_paid");
}

}  // namespace
