#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"

namespace {

using WinterGames = ScriptedMatch;

TEST_F(WinterGames, APieceStaysWhereItIsUntilTheOpenChoiceIsMade) {
  begin(
      "room seats=2 mapID=123\nblock 2 owner=1 grade=2\nGIVE_TURN toId=1 remainedCycle=20 diceNum=2\nwait 2");
  send("SELECT_REGION playerID=1\nMOVE_TO_BLOCK playerID=1 blockID=5 causeType=300063");
  pass(4);
  const auto piece = stage().GetIngameCharacter(1);
  EXPECT_NE(piece->CurrentBlock, 5);
  tapBlock(2);
  settle();
  EXPECT_EQ(piece->CurrentBlock, 5);
}

}  // namespace
