#include "missions/betting/betting_rules.h"

#include <gtest/gtest.h>

#include "app/game_global.h"

namespace {

using namespace betting;

TEST(BettingVey, ComesInWholeUnitsAboveTheReserve) {
  int64_t& purse = global().ownRecords().WalletInfo.vey_value;
  purse = Define::MISSION_BETTING_BASE_VEY + unit;
  EXPECT_EQ(MyVey(), unit);
  purse = Define::MISSION_BETTING_BASE_VEY + unit - 1;
  EXPECT_EQ(MyVey(), 0);
  EXPECT_EQ(amountOf(9'223'373), std::numeric_limits<int64_t>::max());
}

}  // namespace
