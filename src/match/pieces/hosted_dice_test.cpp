/*
 * Works the second pair of dice through the real screens, tapping buttons by name and reading the
 * wallet and the labels. `waitForMyThrow` fills `main`, so a test has to call it before using that
 * pointer.
 */
#include "app/game_global.h"
#include "match/board/match_stage.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "testing/playing.h"

namespace {

struct HostedDice : Playing {
  void waitForMyThrow() {
    // The match is waited for first, because the second wait reads through `main`.
    waitUntil([&] { return (main = world().findComponent<ingame_main>()) && main->_isLoadEnd; }, 30);
    waitUntil([&] { return main->isIdle() && canTap("btn_select_second"); }, 120);
  }
  engine::Ref<ingame_main> main;
};

TEST_F(HostedDice, TheSecondOnesAreTakenPutBackAndPaidWithTheirThrow) {
  go(SCENE_CHANNEL), tap("btn_03"), tap("btn_start");  // a ranked match
  waitForMyThrow();
  const int64_t diamonds = global().WalletInfo.cash_value;
  picture("first_dice");
  tap("btn_select_second");
  picture("price");
  tap("btn_buy");
  tap("btn_select_main");
  tap("btn_select_second"), tap("btn_buy");
  waitUntil([&] { return canTap("btn_select_main"); });
  picture("second_dice");
  main->OnDiceButton(0, false);
  pass(1);
  picture("thrown");
  // The balance was read before both purchases; with a change back in between, the two cost 5
  // together once the dice are thrown.
  EXPECT_EQ(global().WalletInfo.cash_value, diamonds - 5);
}

TEST_F(HostedDice, TheOwnCardTellsHowWellTheyAreSteered) {
  askForPracticeMatch();
  waitForMyThrow();
  MatchStage& stage = *main->object().get<MatchStage>();
  tap(stage.GetHUD(main->ViewerID())->find("main/bg_moneyinfo"));
  tap("dice/PI_DICE_01");
  picture("hosted_card");
  EXPECT_THAT(textOf("tootip_dice_01/stat01/lb_stat"), testing::ContainsRegex("[1-9][0-9]*%"));
}

}  // namespace
