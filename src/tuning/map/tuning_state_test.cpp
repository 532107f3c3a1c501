#include "tuning/map/tuning_state.h"

#include "lobby/start_up/test_visits.h"
#include "net/messages/map_tuning.h"

namespace {

using TuningState = LobbyVisits;

TEST_F(TuningState, KeepsOnlyEnhancedBlocksAndThePointsForTheDraw) {
  start();
  waitForStart();
  tuning::blocks().Clear();
  P_GC_REFRESH_BLOCK_ENHANCE_INFO blocks;
  blocks.info[0] = {.blockId = 1, .level = 1};
  blocks.info[1] = {.blockId = 2};
  blocks.info[2] = {.level = 2};
  blocks.gachaPoint = 8;
  tell(blocks);
  EXPECT_THAT(tuning::blocks()._dicEnhanceInfo, testing::ElementsAre(testing::Key(1)));
  EXPECT_EQ(tuning::blocks().landMarkGachaPoint, 8);
}

}  // namespace
