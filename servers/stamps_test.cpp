#include "servers/stamps.h"

#include <gtest/gtest.h>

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

TEST(MembershipServer, AMembersMissionsCountForTheirOwnClass) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::sample});
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  countMission(ann, Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN);
  std::vector<int64_t> begun;
  while (const auto news = client.next())
    if (const auto* told = dynamic_cast<const P_GC_INSERT_USER_MISSION*>(news.get()))
      if (told->userMissionInfo.mission_type == Define::USER_MISSION_TYPE::MT_MEMBERSHIP)
        begun.push_back(told->userMissionInfo.mission_seq);
  const int64_t first = membershipOf(ann).groupID * 100 + membershipOf(ann).classType * 10 + 1;
  EXPECT_EQ(begun, (std::vector<int64_t>{first, first + 1}));
}

}  // namespace
}  // namespace servers
