#include "servers/stamps.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "net/messages/missions.h"
#include "servers/missions.h"
#include "servers/servers.h"
#include "servers/test_client.h"
#include "servers/test_purchase.h"

namespace servers {
namespace {

TEST(MembershipServer, PurchasesDecideOnTheNextMonthsClass) {
  constexpr int32_t bronze = 1, silver = 2;
  DataManager::get().LoadData();
  for (const AccountKind kind : {AccountKind::hoarder, AccountKind::sample}) {
    Servers servers({.account = kind});
    Player& ann = servers.signIn("ann");
    const int32_t before = membershipOf(ann).accumulatePoint;
    buy(ann, "pavlek.diamonds.270");
    EXPECT_EQ(membershipOf(ann).accumulatePoint, before + 5) << "what they cost";
    servers.clock.set(servers.clock.now() + 31 * day);
    EXPECT_EQ(membershipOf(ann).classType, kind == AccountKind::sample ? silver : bronze);
    EXPECT_EQ(membershipOf(ann).accumulatePoint, 0);
  }
}

TEST(MembershipServer, ATrialLastsUntilItsStampsEndOrAPurchaseCounts) {
  constexpr int32_t trial = 1;
  DataManager::get().LoadData();
  for (const bool buys : {false, true}) {
    Servers servers({.account = AccountKind::newPlayer});
    // Two days before a month ends.
    servers.clock.set(TimeManager::ToUTCTime("2026-06-29 12:00:00"));
    Player& ann = servers.signIn("ann");
    const int64_t end = ann.state<DailyStamps>().kind.limitTime + week, nextMonth = end - 12 * day;
    EXPECT_EQ(membershipOf(ann).resetTime, end);
    if (buys) buy(ann, "pavlek.diamonds.270");
    EXPECT_EQ(membershipOf(ann).resetTime, buys ? nextMonth : end);
    servers.clock.set(end - 10);
    EXPECT_EQ(membershipOf(ann).classType, trial);
    servers.clock.set(end + 10);
    EXPECT_EQ(membershipOf(ann).classType, buys ? trial : 0) << "what was bought is a whole month's";
  }
}

TEST(MembershipServer, WhatWasBoughtDuringATrialCountsFromTheNextMonthOn) {
  constexpr int32_t bronze = 1;
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::newPlayer});
  servers.clock.set(TimeManager::ToUTCTime("2026-07-03 12:00:00"));
  Player& ann = servers.signIn("ann");
  buy(ann, "pavlek.diamonds.270");
  const std::pair<const char*, int32_t> classes[] = {
      {"2026-07-20 12:00:00", 0}, {"2026-08-20 12:00:00", bronze}, {"2026-09-20 12:00:00", 0}};
  for (const auto& [time, expected] : classes) {
    servers.clock.set(TimeManager::ToUTCTime(time));
    EXPECT_EQ(membershipOf(ann).classType, expected) << time;
  }
}

TEST(MembershipServer, AMembersMissionsCountForTheirOwnClass) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::sample});
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  countMission(ann, Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN);
  std::vector<int64_t> begun;
  while (const auto news = client.next())
    if (const auto* told = news->asIf<P_GC_INSERT_USER_MISSION>())
      if (told->userMissionInfo.mission_type == Define::USER_MISSION_TYPE::MT_MEMBERSHIP)
        begun.push_back(told->userMissionInfo.mission_seq);
  const int64_t first = membershipOf(ann).groupID * 100 + membershipOf(ann).classType * 10 + 1;
  EXPECT_EQ(begun, (std::vector<int64_t>{first, first + 1}));
}

}  // namespace
}  // namespace servers
