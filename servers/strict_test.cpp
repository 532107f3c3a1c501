#include "servers/strict.h"

#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/owned_items.h"
#include "servers/match/test_hosting.h"
#include "servers/trade.h"

namespace servers {
namespace {

struct StrictServers : testing::Test {
  StrictServers() { DataManager::get().LoadData(); }
  // The ids of all replies, in the order in which they come.
  static std::vector<int32_t> ask(uint64_t seed) {
    Servers servers;
    Person ann(servers, "ann");
    servers.state<Strict>().seed = seed;
    ann.send(P_CG_SERVER_TIME());
    ann.send(P_CG_SCHEDULE_INFO());
    ann.send(P_CG_DAY_BUFF_EVENT());
    ann.send(P_CG_UPDATE_WALLET_INFO());
    std::vector<int32_t> replies;
    for (int step = 0; step < 200; ++step) {
      servers.step(0.05);
      while (const auto reply = ann.next()) replies.push_back(reply->type);
    }
    return replies;
  }
};

TEST_F(StrictServers, AnswerAllButInAnOrderOfTheirOwn) {
  std::set<std::vector<int32_t>> orders;
  for (uint64_t seed = 1; seed <= 12; ++seed) {
    const auto replies = ask(seed);
    EXPECT_THAT(replies, testing::IsSupersetOf({P_GC_SERVER_TIME::ID, P_GC_SCHEDULE_INFO::ID,
                                                P_GC_DAY_BUFF_EVENT::ID, P_GC_UPDATE_WALLET_INFO::ID}));
    EXPECT_EQ(replies, ask(seed));
    orders.insert(replies);
  }
  EXPECT_GT(orders.size(), 1u);
}

TEST_F(StrictServers, TellNoPurseUnasked) {
  Servers servers;
  Person ann(servers, "ann");
  tellWallet(ann.account);
  EXPECT_EQ(ann.got<P_GC_UPDATE_WALLET_INFO>().size(), 1u);
  servers.state<Strict>().seed = 1;
  tellWallet(ann.account);
  EXPECT_EQ(ann.got<P_GC_UPDATE_WALLET_INFO>().size(), 0u);
}

}  // namespace
}  // namespace servers
