#include "match/popups/result_popup.h"
#include "match/script/test_script.h"
#include "text/match_facts.h"

namespace {

using testing::ElementsAre;
using Spectators = ScriptedMatch;

TEST_F(Spectators, NothingIsASpectatorsOwn) {
  begin("room me=watcher teams=1 views=0\nGIVE_TURN toId=1 remainedCycle=9");
  for (const int64_t id : {int64_t(-1), int64_t(1), global().account_Seq}) {
    EXPECT_FALSE(main().IsLocalPlayer(id));
    EXPECT_FALSE(main().IsOnMySide(id));
    EXPECT_NE(main().CurrentMyPlayerID, id);
  }
  EXPECT_EQ(main().Viewer(), nullptr);
}

TEST_F(Spectators, ASpectatorIsAskedNothingAnswersNothingAndGainsNothing) {
  begin("room me=watcher seats=3\nblock 1 owner=1 grade=1\nblock 4 owner=2 grade=1");
  requests();
  for (const char* steps :
       {"GIVE_TURN toId=1 remainedCycle=9 diceNum=2\nPAUSE_TURN playerID=1 bIs=false\nwait 30",
        "BETTING playerID=1 blockId=1 enable=true", "BUYOUT playerID=1 blockId=4", "LOAN playerID=1",
        "SELECT_PRISON_BREAK_WAY playerID=1", "AUTO_PLAY playerID=1 on=true", "TURN_END playerID=1",
        "BANKRUPT playerID=1 causeType=-1\nEXIT_PLAY userId=1"}) {
    play(steps + std::string("\nwait 2"));
    for (const char* button : {"btn_roll", "btn_auto_progress", "btn_quick_start"})
      EXPECT_FALSE(shown(button)) << steps;
    EXPECT_FALSE(shown("img_blackbox")) << steps;
    EXPECT_THAT(requests(), ElementsAre()) << steps;
  }
  picture("spectator");
  EXPECT_TRUE(player(1).IsExitPlayer);
  EXPECT_FALSE(MatchFacts::get().isRunning());  // a spectator's texts of cards quote no amounts

  const int64_t exp = global().OwnerInfo.exp;
  play(
      "GAME_END roomInitPlaySuccess=true playResultInfoList[0]._playerId=1 playResultInfoList[1]._playerId=2 "
      "playResultInfoList[1]._isWin=true playResultInfoList[0]._exp=40\nwait 3");
  picture("spectator_result");
  EXPECT_TRUE(world.findComponent<popup_result>());
  EXPECT_EQ(global().OwnerInfo.exp, exp);
}

TEST_F(Spectators, ASpectatorSeesMessagesAtThePaceOfTheMatch) {
  begin("room me=watcher views=0");
  main().ElapsedTimeSinceGameStart = 4.2f;
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 elapsedTimeSinceGameStart=5000 recordingSeq=17");
  pass(0.6);
  EXPECT_EQ(main().ReceivedRecordingSeq, 17);
  EXPECT_EQ(player(1).CurrentBlockId(), 0);
  pass(0.4);
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
}

TEST_F(Spectators, AMessageFromTheFarFutureHoldsNothingUp) {
  begin("room me=watcher views=0");
  main().ElapsedTimeSinceGameStart = 4;
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 elapsedTimeSinceGameStart=9000000000000000000");
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 elapsedTimeSinceGameStart=5000");
  pass(0.6);
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
  pass(0.6);
  EXPECT_EQ(player(1).CurrentBlockId(), 4) << "in its own time";
}

}  // namespace
