#include "servers/level_up.h"

#include "data/records/rows_mission.h"
#include "net/messages/missions.h"
#include "servers/match/test_hosting.h"

namespace servers {
namespace {

TEST(ALevelReached, FinishesMissionsAndTellsOfEach) {
  DataManager::get().LoadData();
  Servers servers{{.account = AccountKind::newPlayer}};
  Person ann(servers, "ann");
  const int32_t level = tables().LevelUpPackageList[0].level;
  const auto finished = std::ranges::count(tables().LevelUpPackageList, level, &LEVELUP_PACKAGE_INFO::level);
  gainExperience(ann.account, tables().UserLevelToExp(level) - ann.account.userInfo.exp);
  EXPECT_EQ(std::ssize(ann.got<P_GC_INSERT_USER_MISSION>()), finished);
  gainExperience(ann.account, 1);
  EXPECT_EQ(ann.got<P_GC_INSERT_USER_MISSION>().size(), 0u);
}

}  // namespace
}  // namespace servers
