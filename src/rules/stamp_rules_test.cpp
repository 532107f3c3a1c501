#include "rules/stamp_rules.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/tables/test_tables.h"

namespace {

using namespace ExtensionDefine;
using StampRules = TablesTest;

TEST_F(StampRules, WhatCanBeTakenNow) {
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-29"));
  const int64_t now = ::now();
  EXPECT_TRUE(CanReceive(USER_WEEK_STAMP_INFO{.stampCount = 6, .stampTime = now - 1}));
  EXPECT_FALSE(CanReceive(USER_WEEK_STAMP_INFO{.stampCount = 7, .stampTime = now - 1}));
  EXPECT_FALSE(CanReceive(USER_WEEK_STAMP_INFO{.stampCount = 6, .stampTime = now}));

  tables.put("attend_bonus_normal", "id | startTime | countDay",
             {"1 | 2024-01-01 | 1", "2 | 2024-02-01 | 10", "3 | 2024-02-01 | 20", "4 | 2024-03-01 | 1"});
  USER_MONTH_STAMP_ATTEND_BONUS month{.type = Define::USER_STAMP_TYPE::NEWBIE_3WEEK, .accumulateDay = 10};
  EXPECT_TRUE(CanReceive(month));
  month.rewardID = 2;
  EXPECT_FALSE(CanReceive(month));
  month.accumulateDay = 20;
  EXPECT_TRUE(CanReceive(month));
  month.type = 5;  // there is no such type
  EXPECT_FALSE(CanReceive(month));
}

}  // namespace
