#include "app/event_states.h"

#include "net/messages/friends.h"
#include "net/messages/map_tuning.h"
#include "testing/playing.h"

namespace {

struct EventStatesPlayed : Playing {};

TEST_F(EventStatesPlayed, KeepOnlyEnhancedBlocks) {
  // The lobby has come to the last requests of its start.
  waitUntil([this] { return !servers().heard<P_CG_USER_RECOMMEND_INFO>().empty(); }, 40);
  eventStates().UserMapTuningData.Clear();
  P_GC_REFRESH_BLOCK_ENHANCE_INFO blocks;
  blocks.info[0] = {.blockId = 1, .level = 1}, blocks.info[1] = {.blockId = 2}, blocks.info[2] = {.level = 2};
  blocks.gachaPoint = 8;
  player().send(blocks), pass(0.5);
  EXPECT_THAT(eventStates().UserMapTuningData._dicEnhanceInfo, testing::ElementsAre(testing::Key(1)));
  EXPECT_EQ(eventStates().UserMapTuningData.landMarkGachaPoint, 8);
}

}  // namespace
