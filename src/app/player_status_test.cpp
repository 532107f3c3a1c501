#include "app/player_status.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"

TEST(PlayerStatus, StampUsersAreSuchOnlyInTheirPeriod) {
  constexpr int64_t today = 20'000 * TimeManager::DAY_SEC;
  TimeManager::SetUTCStandard(today);
  global().ownRecords().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_3WEEK, today + 1};
  EXPECT_TRUE(util::IsNewbieStampUser() && !util::IsNewbieAdUser());
  global().ownRecords().userStampInfo.type = Define::USER_STAMP_TYPE::COMEBACK_CASHER;
  EXPECT_TRUE(util::IsComebackStampUser());
  TimeManager::SetUTCStandard(today + 1);
  EXPECT_FALSE(util::IsComebackStampUser() || util::IsNormalStampUser());
}

TEST(PlayerStatus, WhoIsAMember) {
  using enum Define::USER_STAMP_TYPE::Type;
  const int64_t now = TimeManager::ToUTCTime("2024-01-01");
  TimeManager::SetUTCStandard(now);
  const struct {
    int stamp, classType;
    int64_t delay;
    bool isMember;
  } cases[] = {{NORMAL, 0, 0, false},
               {NORMAL, 1, 0, true},
               {NORMAL, 0, now + 1, true},
               {NORMAL, 0, now, false},
               {NEWBIE_1WEEK, 0, 0, true},
               {NEWBIE_3WEEK, 0, 0, false},
               {COMEBACK_NONE_CASHER, 0, 0, true}};
  for (const auto& c : cases) {
    global().ownRecords().userStampInfo.type = c.stamp;
    global().ownRecords().UserMembershipInfo.classType = c.classType;
    global().ownRecords().UserMembershipInfo.delayResetTime = c.delay;
    EXPECT_EQ(util::HasMembership(), c.isMember) << c.stamp << ' ' << c.classType;
  }
}
