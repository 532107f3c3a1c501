/*
 * Plays scripted server messages and taps into a match, then checks which requests go out and
 * which popups are still open. A test begins a room, gives somebody the turn and makes an offer,
 * and then answers it, reports a status or moves the turn on. Calling requests() without looking
 * at the result drops what was sent so far, so that the next check sees only what follows.
 */
#include "match/script/test_script.h"

namespace {

using MagicSchool = ScriptedMatch;

TEST_F(MagicSchool, ACardCannotBeTakenBeforeItIsSeen) {
  begin("room seats=2 mapID=129\nGIVE_TURN toId=1 remainedCycle=12 diceNum=2\nwait 2");
  requests();
  send("SELECT_MAGIC_CARD playerID=1 specialId=11 normalId=2 spActiveTurn=10");
  ASSERT_TRUE(passUntil([this] { return bool(shown("INGAME_POPUP_WIZARD_SELECT")); }));
  // One frame after the popup appears a tap must send nothing; 0.4 seconds later the same tap
  // counts. Index 1 is the plain card.
  frame();
  tap("option_2");
  EXPECT_THAT(requests(), testing::IsEmpty());
  pass(0.4);
  tap("option_2");
  EXPECT_THAT(requests(), testing::ElementsAre(testing::HasSubstr("magicIndex=1")));
}

// The others' clients may say that the choice is made, or was refused.
TEST_F(MagicSchool, NobodyElseMakesThePlayersChoice) {
  begin("room seats=2 mapID=129\nGIVE_TURN toId=1 remainedCycle=12 diceNum=2\nwait 2");
  send("SELECT_MAGIC_CARD playerID=1 specialId=11 normalId=2 spActiveTurn=10");
  ASSERT_TRUE(passUntil([this] { return bool(shown("INGAME_POPUP_WIZARD_SELECT")); }));
  requests();
  // Player 2 speaks about player 1's choice. The tap that follows can only send its request if the
  // popup has stayed open.
  send("SHARED_STATUS playerID=2 status=SELECT_MAGIC_CARD_NORMAL");
  pass(2);
  tap("option_1");
  EXPECT_THAT(requests(), testing::ElementsAre("CG_SELECT_MAGIC_CARD"));
  send("SHARED_STATUS playerID=1 status=SELECT_MAGIC_CARD_SPECIAL");
  pass(3);
  EXPECT_FALSE(shown("INGAME_POPUP_WIZARD_SELECT"));
}

TEST_F(MagicSchool, AnOpponentsChoiceIsToldByNobodyElse) {
  // Three seats are needed, so that player 3 can report a choice that belongs to player 2 while
  // player 1 watches.
  begin("room seats=3 mapID=129\nGIVE_TURN toId=2 remainedCycle=12 diceNum=2\nwait 1");
  play("SELECT_MAGIC_CARD playerID=2 specialId=11 normalId=2 spActiveTurn=10\nwait 1");
  const auto isChoosing = [this] { return bool(shown("INGAME_POPUP_WIZARD_SELECT_ENERMY")); };
  send("SHARED_STATUS playerID=3 status=SELECT_MAGIC_CARD_SPECIAL");
  pass(3);
  EXPECT_TRUE(isChoosing());
  send("SHARED_STATUS playerID=2 status=SELECT_MAGIC_CARD_NORMAL");
  pass(3);
  EXPECT_FALSE(isChoosing());
}

TEST_F(MagicSchool, NobodyElseChoosesThePlayersSinger) {
  begin("room seats=2 mapID=133\nGIVE_TURN toId=1 remainedCycle=12 diceNum=2\nwait 2");
  send("SELECT_MAGIC_GIRL playerID=1 leftIndex=82 rightIndex=84");
  ASSERT_TRUE(passUntil([this] { return bool(shown("INGAME_POPUP_SELECT_MAGIC_GIRL")); }));
  requests();
  // Both statuses would end the offer if they came from player 1. Option 2 is the right singer,
  // hence 84.
  for (const char* status : {"LEFT", "ERROR"}) {
    send("SHARED_STATUS playerID=2 status=SELECT_MAGIC_GIRL_" + std::string(status));
    pass(2);
  }
  tap("option_2");
  EXPECT_THAT(requests(), testing::ElementsAre(testing::HasSubstr("selectIndex=84")));
}

TEST_F(MagicSchool, AChoiceThatTheServerNeverTellsLeavesTheNextTurnFree) {
  begin("room seats=2 mapID=129\nGIVE_TURN toId=1 remainedCycle=12 diceNum=2\nwait 2");
  send("SELECT_MAGIC_CARD playerID=1 specialId=11 normalId=2 spActiveTurn=10");
  ASSERT_TRUE(passUntil([this] { return bool(shown("INGAME_POPUP_WIZARD_SELECT")); }));
  pass(1);
  tap("option_2");
  pass(1);
  // The answer alone does not close the popup, which waits for the announcement. None comes here,
  // so the next turn has to close it.
  EXPECT_TRUE(shown("INGAME_POPUP_WIZARD_SELECT"));
  play("GIVE_TURN playerID=1 toId=2 remainedCycle=12 diceNum=2\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_POPUP_WIZARD_SELECT"));
}

TEST_F(MagicSchool, NobodyWatchesAChoiceWhoseTurnIsOver) {
  begin("room seats=3 mapID=129\nGIVE_TURN toId=2 remainedCycle=12 diceNum=2\nwait 1");
  play("SELECT_MAGIC_CARD playerID=2 specialId=11 normalId=2 spActiveTurn=10\nwait 0.5");
  EXPECT_TRUE(shown("INGAME_POPUP_WIZARD_SELECT_ENERMY"));
  // Player 2 leaves in the middle of choosing, so only the change of turn can end the watching.
  play("EXIT_PLAY userId=2\nGIVE_TURN playerID=2 toId=3 remainedCycle=12 diceNum=2\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_POPUP_WIZARD_SELECT_ENERMY"));
}

}  // namespace
