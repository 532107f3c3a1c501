/*
 * Checks how the one number that is sent for reward and ability is split, and how the nodes and
 * the mission bonus add up.
 */
#include "data/records/mastery_records.h"

#include <gtest/gtest.h>

namespace {

TEST(MasteryRecords, TellTheAbilityOfACompleteBoard) {
  struct {
    // A board below 25 has no ability, 25 is a complete board without one, and a number above 25
    // is the ability of a complete board.
    int32_t sent, rewardValue, ability;
  } const cases[] = {{24, 24, -1}, {25, 25, -1}, {1005, 25, 1005}};
  for (const auto& c : cases) {
    auto bytes = data::encode(USER_MASTERY_INFO());
    // The reward begins at byte 128, after five numbers of 4 bytes, a time of 8 and 25 slots of 4:
    // 20 + 8 + 100.
    std::memcpy(&bytes[128], &c.sent, 4);
    USER_MASTERY_INFO mastery;
    data::decode(mastery, bytes);
    EXPECT_EQ(mastery.rewardValue, c.rewardValue);
    EXPECT_EQ(mastery.AbilityId(), c.ability);
    // Encoding has to join the two members into the number that was sent.
    EXPECT_EQ(data::encode(mastery), bytes);
  }
}

TEST(MasteryRecords, SumTheOpenNodesOfABoard) {
  USER_MASTERY_INFO mastery;
  mastery.slot = {10, -1, 20};
  mastery.missionValue = 2;
  mastery.limitTime = 1000;
  EXPECT_EQ(mastery.EnableNodeCount(), 2);
  mastery.UpdateBuffTime(999);
  // 10 and 20 hundredths make 0.3, and the bonus of 2 still counts at 999. At 1000 it is over.
  EXPECT_FLOAT_EQ(mastery.TotalValue(), 2.3f);
  mastery.UpdateBuffTime(1000);
  EXPECT_FLOAT_EQ(mastery.TotalValue(), 0.3f);
}

}  // namespace
