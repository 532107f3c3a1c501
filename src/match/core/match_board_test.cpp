#include "match/script/test_script.h"

namespace {

using testing::HasSubstr;
using MatchBoardTest = ScriptedMatch;

TEST_F(MatchBoardTest, ABlockThatIsNotOnTheBoardEndsOnlyItsMessage) {
  begin("room seats=2\nGIVE_TURN toId=1 remainedCycle=9");
  for (const char* id : {"-1", "24", "-7"})
    for (const char* message :
         {"GET_BLOCK playerID=1 grade=1 blockID=",
          "CHANGE_BLOCK_OWNER playerID=1 newOwnerID=1 grade=1 blockID=",
          "CHANGE_BLOCK_GRADE playerID=1 grade=2 blockID=",
          "ADD_BUFF_TO_BLOCK playerID=1 buffType=4 blockID=",
          "MODIFY_BUFF_FROM_BLOCK playerID=1 buffType=4 blockID=",
          "REMOVE_BUFF_FROM_BLOCK playerID=1 buffType=4 blockID=", "PASS_START playerID=1 blockId=",
          "MOVE_TO_BLOCK playerID=1 causeType=-1 blockID=", "BETTING playerID=2 blockId=",
          "BUYOUT playerID=2 blockId="}) {
      const std::string sent = message + std::string(id);
      play(sent);
      // A move to block -1 was stopped: the pawn stays where it is.
      if (sent.starts_with("MOVE_TO_BLOCK") && sent.ends_with("=-1"))
        EXPECT_THAT(errors(), testing::IsEmpty());
      else
        EXPECT_THAT(errors(), testing::ElementsAre(HasSubstr("no block of the board"))) << sent;
    }
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
}

}  // namespace
