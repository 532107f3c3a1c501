/*
 * Checks the stop button against whole matches, from the player's tap to the return of the dice.
 * The first test builds its messages by hand and swaps the server for a moment; the others play
 * scripted messages and look at what is shown or requested.
 */
#include "match/core/recording_server.h"
#include "match/hud/test_hud.h"
#include "match/pieces/dice_control.h"
#include "net/messages/match_turn.h"
#include "widgets/button.h"

namespace {

using testing::ElementsAre;
using AutoPlayButtonTest = ScriptedMatch;

TEST_F(MatchHudTest, LetsThePlayerTakeTheDiceBack) {
  const auto button = world.find("MatchUIRoot/INGAME_UI_ROOT/AnchorBottom/auto_progress");
  const auto roll = main->object().get<MatchStage>()->_diceControl;
  ASSERT_TRUE(button && !button->active());
  const auto play = [&](bool on, double seconds = 2) {
    P_GC_AUTO_PLAY answer;
    answer.playerID = main->CurrentMyPlayerID;
    answer.on = on;
    main->Receiver(std::make_unique<P_GC_AUTO_PLAY>(answer));
    pass(seconds);
  };
  pass(5);
  ASSERT_TRUE(roll->IsActive());
  play(true);
  EXPECT_TRUE(button->active());
  EXPECT_FALSE(roll->IsActive());

  MatchServer& local = main->server();
  // With the recording server in place the tap is not answered, so the waiting look can be seen
  // while auto play is still on.
  RecordingServer::takeOver(*main);  // the game server has to agree
  button->find("main/btn_auto_progress")->get<widget::Button>()->clicked(*button);
  main->useServer(local);
  EXPECT_TRUE(button->find("main/btn_auto_progress_wait")->active());
  EXPECT_TRUE(main->IsAutoPlay);

  // A tenth of a second catches the button on its way out, before go() hides it.
  play(false, 0.1);
  EXPECT_TRUE(button->active());
  EXPECT_FALSE(button->find("main/btn_auto_progress")->active())
      << "a second tap would end the next auto play";
  pass(2);
  EXPECT_FALSE(button->active());
  EXPECT_TRUE(roll->IsActive());
}

TEST_F(AutoPlayButtonTest, WhoIsOutHasNoAutoPlayToEnd) {
  begin("room seats=3\nGIVE_TURN toId=1 remainedCycle=9\nAUTO_PLAY playerID=1 on=true\nwait 2");
  tap("btn_auto_progress");
  // Takes out the request made by the tap, so the later check sees only what follows the
  // bankruptcy.
  requests();
  play("BANKRUPT playerID=1 causeType=-1\nwait 12\nGIVE_TURN playerID=1 toId=2 remainedCycle=7\nwait 3");
  EXPECT_FALSE(shown("auto_progress"));
  EXPECT_TRUE(shown("btn_quick_start"));
  EXPECT_THAT(requests(), ElementsAre());
  play("AUTO_PLAY playerID=1 on=true byApplicationPause=true");
  EXPECT_FALSE(main().IsAutoPlay);
  picture("out");
}

TEST_F(AutoPlayButtonTest, ItsEndBringsNoDiceBeforeTheTurnIsOpen) {
  begin("GIVE_TURN toId=2 remainedCycle=9 diceNum=2\nAUTO_PLAY playerID=1 on=true\nwait 2");
  // Auto play ends just as the turn passes to player 1, so go() runs before that turn is open.
  play("AUTO_PLAY playerID=1 on=false\nGIVE_TURN playerID=2 toId=1 remainedCycle=9 diceNum=2\nwait 1");
  EXPECT_FALSE(shown("btn_roll"));
  play("PAUSE_TURN playerID=1 bIs=false");
  EXPECT_TRUE(shown("btn_roll"));
}

}  // namespace
