#include <gtest/gtest.h>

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

}  // namespace
}  // namespace servers
