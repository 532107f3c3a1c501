#include "match/script/test_script.h"

namespace {

using MagicSchool = ScriptedMatch;

TEST_F(MagicSchool, ACardCannotBeTakenBeforeItIsSeen) {
  begin("room seats=2 mapID=129\nGIVE_TURN toId=1 remainedCycle=12 diceNum=2\nwait 2");
  requests();
  send("SELECT_MAGIC_CARD playerID=1 specialId=11 normalId=2 spActiveTurn=10");
  ASSERT_TRUE(passUntil([this] { return bool(shown("INGAME_POPUP_WIZARD_SELECT")); }));
  frame(), tap("option_2");
  EXPECT_THAT(requests(), testing::IsEmpty());
  pass(0.4), tap("option_2");
  EXPECT_THAT(requests(), testing::ElementsAre(testing::HasSubstr("magicIndex=1")));
}

TEST_F(MagicSchool, NobodyWatchesAChoiceWhoseTurnIsOver) {
  begin("room seats=3 mapID=129\nGIVE_TURN toId=2 remainedCycle=12 diceNum=2\nwait 1");
  play("SELECT_MAGIC_CARD playerID=2 specialId=11 normalId=2 spActiveTurn=10\nwait 0.5");
  EXPECT_TRUE(shown("INGAME_POPUP_WIZARD_SELECT_ENERMY"));
  play("EXIT_PLAY userId=2\nGIVE_TURN playerID=2 toId=3 remainedCycle=12 diceNum=2\nwait 0.5");
  EXPECT_FALSE(shown("INGAME_POPUP_WIZARD_SELECT_ENERMY"));
}

}  // namespace
