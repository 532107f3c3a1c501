#include <gtest/gtest.h>

#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "net/messages/attendance.h"
#include "net/messages/mini_games.h"
#include "servers/test_client.h"

namespace servers {
namespace {

TEST(EventGuideServer, CountsOnlyTheTimeInTheGame) {
  DataManager::get().LoadData();
  Servers servers;
  const auto visit = [&](int64_t seconds) {
    TestClient client(servers);
    client.logIn("ann");
    servers.clock.set(servers.clock.now() + seconds);
    const auto connected =
        client.ask<P_GC_USER_CONNECT_KEEP_REWARD_INFO>(P_CG_USER_CONNECT_KEEP_REWARD_INFO());
    const auto hands = client.ask<P_GC_REFRESH_RPS_INFO>(P_CG_REFRESH_RPS_INFO()).info;
    return std::pair(connected.info.accumulateSecond,
                     hands.accumulateSecond + servers.clock.now() - hands.lastAccumulateTime);
  };
  const auto first = visit(100);
  servers.step();
  servers.clock.set(servers.clock.now() + hour);
  const auto second = visit(20);
  EXPECT_EQ(second.first, first.first + 20);
  EXPECT_EQ(second.second, first.second + 20);
}

TEST(EventGuideServer, ADayHasChallengesEnoughForEachStreakThatIsPaid) {
  DataManager::get().LoadData();
  Servers servers;
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  servers.clock.set(servers.clock.tomorrow() - 1);
  client.ask<P_GC_REFRESH_RPS_INFO>(P_CG_REFRESH_RPS_INFO());
  servers.clock.set(servers.clock.tomorrow() - 1);  // a whole day in the game
  for (const RPS_BONUS_INFO& streak : tables()._listRPSBonusInfo) {
    int32_t wins = 0, paid = 0;
    while (paid != streak._id) {
      constexpr int32_t hands = 3;
      P_CG_PLAY_RPS request;
      request.selectValue = int32_t(Chance(ann.chance).between(0, hands - 1) + 1) % hands;  // beats the house
      wins = client.ask<P_GC_PLAY_RPS>(request)._winStreak;
      if (const auto told = client.next()) paid = told->as<P_GC_REWARD_RPS_STREAK>()._winStreakRewardId;
    }
    EXPECT_EQ(wins, streak._winCount);
  }
}

}  // namespace
}  // namespace servers
