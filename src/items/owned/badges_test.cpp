#include "items/owned/badges.h"

#include "core/time_manager.h"
#include "data/tables/test_tables.h"

namespace {

struct BadgeRules : TablesTest {
  BadgeRules() {
    tables.put("badge", "id", {"10001", "10002", "20001"});
    tables.put("badge_reward", "reward_index", {"1", "2", "9"});
    tables.put("badge_config", "season_id | open_date | end_date | gift_unlock_value",
               {"1 | 2026-01-01 | 2026-02-01 | 5"});
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2026-01-10"));
  }
  Badge own;
};

TEST_F(BadgeRules, AGroupPaysWhenItIsFullAndTheRestWhenAllAre) {
  own.SetUserBadge({10001, 1});
  own.SetUserBadge({10003, 1});  // unknown to the tables
  EXPECT_FLOAT_EQ(own.GetPercent(), 1.f / 3);
  EXPECT_FALSE(own.CanReceive(1));
  own.SetUserBadge({10002, 0});  // the last copy was given away; the collection still counts the badge
  EXPECT_TRUE(own.CanReceive(1));
  EXPECT_FALSE(own.CanReceive(2));
  EXPECT_FALSE(own.CanReceive(9));
  own.SetUserReward(1);
  own.SetUserReward(1);
  EXPECT_FALSE(own.CanReceive(1));
  own.SetUserBadge({20001, 3});
  EXPECT_TRUE(own.CanReceive(2));
  EXPECT_TRUE(own.CanReceive(9));
  EXPECT_FALSE(own.CanReceive(1));
}

TEST_F(BadgeRules, ATicketIsNewsUntilTheBookIsFullAndTheSeasonUntilTheBookIsOpened) {
  EXPECT_TRUE(own.IsNew());
  EXPECT_TRUE(own.CanTutorial());
  own.SaveNew();
  EXPECT_FALSE(own.IsNew());
  EXPECT_FALSE(own.CanTutorial());
  own.SetUserBadgeTicket(1);
  EXPECT_TRUE(own.IsNew());
  for (const int32_t id : {10001, 10002, 20001}) own.SetUserBadge({id, 1});
  for (const int32_t index : {1, 2, 9}) own.SetUserReward(index);
  EXPECT_FALSE(own.IsNew());
  Badge late;
  late.SetUserBadgeTicket(1);
  EXPECT_TRUE(late.IsNew());
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2026-02-02"));
  EXPECT_FALSE(late.IsNew()) << "the season is over";
}

TEST_F(BadgeRules, GivingOpensWithTheApprovalsThatTheSeasonAsksFor) {
  own.SetGiftApproveCval(4);
  EXPECT_FALSE(own.CanGive());
  own.SetGiftApproveCval(5);
  EXPECT_TRUE(own.CanGive());
}

}  // namespace
