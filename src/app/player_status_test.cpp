#include "app/player_status.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"

TEST(PlayerStatus, StampUsersAreSuchOnlyInTheirPeriod) {
  constexpr int64_t today = 20'000 * TimeManager::DAY_SEC;
  TimeManager::SetUTCStandard(today);
  global().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_3WEEK, today + 1};
  EXPECT_TRUE(util::IsNewbieStampUser() && !util::IsNewbieAdUser());
  global().userStampInfo.type = Define::USER_STAMP_TYPE::COMEBACK_CASHER;
  EXPECT_TRUE(util::IsComebackStampUser() && !util::IsNoneCashierComebackStampUser());
  TimeManager::SetUTCStandard(today + 1);
  EXPECT_FALSE(util::IsComebackStampUser() || util::IsNormalStampUser());
}
