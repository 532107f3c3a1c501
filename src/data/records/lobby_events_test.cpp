/*
 * Checks which prizes CanReward grants for given counts, and that an index past the prizes or an
 * empty list grants none.
 */
#include "data/records/lobby_events.h"

#include <gtest/gtest.h>

#include "data/records/rows_gacha.h"

namespace {

TEST(LobbyEvents, GrantCollectedGachaPrizes) {
  std::vector<GPGACHA_INFO> prizes(3);
  prizes[0]._collectCount = 3;
  prizes[1]._collectCount = 5;
  prizes[2]._collectCount = 9;
  USER_GPGACHA_INFO info;
  // Only the second count reaches its prize, 5 of 5; the others have 0 of 3 and 0 of 9.
  info._cnt = {0, 5, 0};
  EXPECT_TRUE(info.CanReward(-1, prizes));
  EXPECT_TRUE(info.CanReward(1, prizes));
  EXPECT_FALSE(info.CanReward(2, prizes));
  EXPECT_FALSE(info.CanReward(3, prizes));
  EXPECT_FALSE(info.CanReward(-1, {}));
}

}  // namespace
