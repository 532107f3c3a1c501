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

}  // namespace
