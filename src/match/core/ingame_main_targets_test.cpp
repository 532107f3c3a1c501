#include "match/core/causes.h"
#include "match/core/test_model.h"

namespace {

using testing::ElementsAre;
using WaysAndTargets = MatchModel;

TEST_F(WaysAndTargets, WaysFollowTheBranchAtTheirFirstStepOnly) {
  struct Case {
    int32_t from, steps;
    bool forward;
    int32_t cause, to;
  };
  constexpr int32_t pushed = cause::buff(BUFF_TYPE::BFT_PUSH_MAN), rescued = cause::rescue;
  main._currentTurnUserId = 1;
  for (const auto& [from, steps, forward, cause, to] :
       {Case{0, 3, true, -1, 3}, Case{2, 1, true, -1, 8}, Case{2, 3, true, -1, 5},
        Case{2, 1, true, rescued, 3}, Case{2, 1, true, pushed, 8}, Case{1, 3, false, -1, 6},
        Case{6, 0, true, -1, 6}}) {
    player(1).OverwriteCurrentBlock(from);
    EXPECT_EQ(main.GetDestinationBlockID(player(1), steps, forward, cause), to) << from << '+' << steps;
  }
  player(2).OverwriteCurrentBlock(2);
  EXPECT_EQ(main.GetDestinationBlockID(player(2), 1, true, pushed), 3);  // pushed by somebody else
}

TEST_F(WaysAndTargets, DistancesGoRoundTheRingAndNotIntoTheBranch) {
  EXPECT_EQ(main.GetBlockDist(6, 2, true), 4);
  EXPECT_EQ(main.GetBlockDist(6, 2, false), 4);
  EXPECT_EQ(main.GetBlockDist(6, 8, true), -1);  // the ring does not lead there
}

TEST_F(WaysAndTargets, SkillsReachWhoStandsOnTheNextBlocks) {
  player(2).OverwriteCurrentBlock(3);
  std::vector<int64_t> found;
  using Side = ingame_main::ESelectUser;
  EXPECT_EQ(main.GetTargetListForwardOrBack(2, true, found, Side::All), 0);
  EXPECT_EQ(main.GetTargetListForwardOrBack(3, true, found, Side::Team), 0);
  EXPECT_EQ(main.GetTargetListForwardOrBack(3, true, found, Side::Enemy), 1);
  EXPECT_THAT(found, ElementsAre(2));
  found.clear();
  player(2).Bankruptcy = true;
  EXPECT_EQ(main.GetTargetListForwardOrBack(3, true, found, Side::Enemy), 0);
}

}  // namespace
