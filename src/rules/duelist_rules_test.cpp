#include "rules/duelist_rules.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/tables/test_tables.h"

namespace {

using namespace ExtensionDefine;

// A player at the last level but one, with 970 of the 1000 points for the last.
struct DuelistRules : TablesTest {
  USER_DUELIST_INFO user{.id = 2, .level = 10, .point = 970, .groupID = 7};

  DuelistRules() {
    tables.put("duelist_id_match", "shopID | eDuelistPassID", {"0 | 0", "1 | 1", "2 | 2"});
    tables.put("duelist_info", "eDuelistPassID | userStampType | buyPointValue",
               {"2 | 11 | 9", "2 | 0 | 50"});
    tables.put("duelist_reward", "group | userStampType | level | levelPoint",
               {"7 | 11 | 10 | 5", "7 | 0 | 10 | 900", "7 | 0 | 11 | 1000", "8 | 0 | 11 | 5"});
  }
};

TEST_F(DuelistRules, RewardsWaitUpToTheLevelThatWasReached) {
  user.rewardLevelFree = 10;
  user.rewardLevelSpecial = 7;
  user.rewardLevelPrimium = 3;
  EXPECT_EQ(GetCanReceiveRewardCount(user), 10);
  EXPECT_TRUE(IsComplete(user, EDuelistPassID::Free, 10));
  EXPECT_TRUE(CanReceive(user, EDuelistPassID::Premium, 10));
  EXPECT_FALSE(CanReceive(user, EDuelistPassID::Premium, 11));
  user.id = 99;
  EXPECT_EQ(GetCurrentDuelistPassID(user), EDuelistPassID::Max);
  EXPECT_EQ(GetCanReceiveRewardCount(user), 0);
}

TEST_F(DuelistRules, ALevelCostsItsMissingPointsUpToTheLastOne) {
  EXPECT_EQ(GetLevelUpPrice(user), 1500);
  EXPECT_FLOAT_EQ(GetPointValue01(user), 0.97f);
  EXPECT_FALSE(IsMaxLevel(user));
  user.level = 11;
  EXPECT_TRUE(IsMaxLevel(user));
  EXPECT_EQ(GetLevelUpPrice(user), -1);
}

TEST_F(DuelistRules, ThePassIsShownToTheSeasonsLastSecond) {
  EXPECT_TRUE(CanShow(user, now()));
  EXPECT_FALSE(CanShow(user, now() - 1));
}

TEST_F(DuelistRules, AMissionOfTheGuideKeepsItsNumbers) {
  DUELIST_GUIDE_MISSION_INFO guide;
  guide.missionId = 5;
  guide.missionType = 12;
  guide.arg1 = 1ll << 33;
  guide.arg2 = 3;
  const MissionInfo mission = ToMissionInfo(guide);
  EXPECT_EQ(mission.complete.sValue, "8589934592");
  EXPECT_EQ(mission.completeExt, 3);
}

}  // namespace
