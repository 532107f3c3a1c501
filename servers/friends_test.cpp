#include "servers/friends.h"

#include <gtest/gtest.h>

#include "data/tables/data_manager.h"
#include "servers/answer.h"
#include "servers/servers.h"
#include "servers/web.h"

namespace servers {
namespace {

TEST(FriendService, AcceptsNobodyIntoAFullList) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::hoarder});
  Player& ann = servers.signIn("ann");
  Friendships& all = servers.state<Friendships>();
  const int64_t asker = *all.whoAsk(ann).begin();
  const size_t most = all.of(ann).size();
  const auto accept = [&] {
    const std::string keys = "?userKey=" + std::to_string(ann.id) + "&acceptUserKey=" + std::to_string(asker);
    WebAnswer::all().at("/friend/AcceptFriend")(
        WebRequest(servers, {.target = "/friend/AcceptFriend" + keys}));
    return all.of(ann).contains(asker);
  };
  EXPECT_FALSE(accept());
  EXPECT_EQ(all.of(ann).size(), most);
  all.of(ann).erase(all.of(ann).begin());
  EXPECT_TRUE(accept()) << "the request still waits";
}

}  // namespace
}  // namespace servers
