/*
 * Checks when the way out appears for bankrupt players and that it goes when the match ends. The
 * first test sets the bankruptcies by hand, the second plays messages.
 */
#include "match/hud/test_hud.h"

namespace {

using ExitMenuTest = ScriptedMatch;

TEST_F(MatchHudTest, ShowsTheWayOutWhenOnlyOthersGoOn) {
  const auto exit = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorTopLeft/btn_exit");
  const auto goBankrupt = [&](int64_t id) {
    Player& player = main->ExpectPlayer(id);
    player.Bankruptcy = true;
    player.wentBankrupt(player);
    pass(1);
  };
  pass(5);
  // Two more players who are not at this device, so that somebody can be left to go on.
  for (const int64_t computer : {-11, -12}) {
    const auto user = std::make_shared<GameUser>();
    user->_userInfo->accountSeq = computer;
    main->_players.emplace_back(new Player(*main, user));
  }
  goBankrupt(1);
  EXPECT_FALSE(exit->active());  // somebody at this device still plays
  // Only -11 is left now, which counts as the end of the match.
  main->ExpectPlayer(-12).Bankruptcy = true;
  goBankrupt(2);
  EXPECT_FALSE(exit->active());  // nor when the match is about to end
  main->ExpectPlayer(-12).Bankruptcy = false;
  // Now -11 and -12 both remain, and the same signal shows the button.
  goBankrupt(2);
  EXPECT_TRUE(exit->active());
}

TEST_F(ExitMenuTest, TheEndTakesTheWayOutAwayWhenItArrives) {
  begin("room seats=3\nGIVE_TURN toId=1 remainedCycle=9\nBANKRUPT playerID=1 causeType=-1\nwait 12");
  ASSERT_TRUE(shown("btn_quick_start"));
  // The end is sent right behind a move of nine steps. The buttons have to go on its arrival,
  // without waiting for the move to be played.
  send(
      "MOVE_FORWARD playerID=2 step=9 fakeStep=9 causeType=-1\nGAME_END roomInitPlaySuccess=true "
      "playResultInfoList[0]._playerId=1 playResultInfoList[1]._playerId=2 "
      "playResultInfoList[1]._isWin=true");
  pass(0.2);
  EXPECT_FALSE(shown("btn_quick_start"));
}

}  // namespace
