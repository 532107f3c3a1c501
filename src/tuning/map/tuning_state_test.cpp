#include "app/event_states.h"

#include "lobby/start_up/test_visits.h"
#include "net/messages/map_tuning.h"

namespace {

using EventStatesPlayed = LobbyVisits;

TEST_F(EventStatesPlayed, KeepOnlyEnhancedBlocksAndThePointsForTheDraw) {
  start(), waitForStart();
  eventStates().UserMapTuningData.Clear();
  P_GC_REFRESH_BLOCK_ENHANCE_INFO blocks;
  blocks.info[0] = {.blockId = 1, .level = 1}, blocks.info[1] = {.blockId = 2}, blocks.info[2] = {.level = 2};
  blocks.gachaPoint = 8;
  tell(blocks);
  EXPECT_THAT(eventStates().UserMapTuningData._dicEnhanceInfo, testing::ElementsAre(testing::Key(1)));
  EXPECT_EQ(eventStates().UserMapTuningData.landMarkGachaPoint, 8);
}

}  // namespace
