#include "servers/friends.h"

#include <gtest/gtest.h>

#include "data/tables/data_manager.h"
#include "net/messages/friends.h"
#include "servers/answer.h"
#include "servers/servers.h"
#include "servers/test_client.h"
#include "servers/web.h"

namespace servers {
namespace {

struct FriendService : testing::Test {
  static void SetUpTestSuite() { DataManager::get().LoadData(); }
  static bool accept(Servers& servers, const Player& asked, int64_t asker) {
    const std::string keys =
        "?userKey=" + std::to_string(asked.id) + "&acceptUserKey=" + std::to_string(asker);
    const WebReply reply = WebAnswer::all().at("/friend/AcceptFriend")(
        WebRequest(servers, {.target = "/friend/AcceptFriend" + keys}));
    return reply.body.find(R"("result":0)") != std::string::npos;
  }
};

TEST_F(FriendService, AcceptsNobodyIntoAFullList) {
  Servers servers({.account = AccountKind::hoarder});
  Player& ann = servers.signIn("ann");
  Friendships& all = servers.state<Friendships>();
  const int64_t asker = *all.whoAsk(ann).begin();
  const size_t most = all.of(ann).size();
  EXPECT_FALSE(accept(servers, ann, asker));
  EXPECT_EQ(all.of(ann).size(), most);
  all.of(ann).erase(all.of(ann).begin());
  EXPECT_TRUE(accept(servers, ann, asker)) << "the request still waits";
  EXPECT_TRUE(all.of(ann).contains(asker));
}

TEST_F(FriendService, LetsTwoAcceptEachOther) {
  Servers servers;
  Player &ann = servers.signIn("ann"), &bob = servers.signIn("bob");
  Friendships& all = servers.state<Friendships>();
  all.whoAsk(ann).insert(bob.id);
  all.whoAsk(bob).insert(ann.id);
  EXPECT_TRUE(accept(servers, ann, bob.id));
  EXPECT_TRUE(accept(servers, bob, ann.id));
}

TEST_F(FriendService, OtherPeopleAnswerAGift) {
  Servers servers;
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  auto& [id, tie] = *servers.state<Friendships>().of(ann).begin();
  tie.received = false;
  P_CG_SEND_FRIEND_SPOINT gift;
  gift.friend_accountSeq = id;
  client.ask<P_GC_SEND_FRIEND_SPOINT>(gift);
  servers.step(61);
  EXPECT_TRUE(tie.received);
}

}  // namespace
}  // namespace servers
