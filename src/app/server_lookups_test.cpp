#include "app/server_lookups.h"

#include "net/web/test_web_requests.h"

namespace {

struct ServerLookups : WebRequests {};

TEST_F(ServerLookups, FindChatAndRelayAtTheLoginService) {
  global().ownRecords().account_Seq = servers.signIn("ann").id;
  const auto relay = outcome(WebNetworkMgr::SendGetObserverServerInfo(global().account_Seq));
  EXPECT_EQ(relay->chatServerInfo.port, servers.port(servers::Service::relay));
  EXPECT_EQ(relay->chatServerInfo.GetMaxRoomID(), -1);
  EXPECT_TRUE(outcome(WebNetworkMgr::SendObserverRoomJoinCount(1, 22, 333)));
  EXPECT_EQ(servers.heard("/login/ObserverRoomJoinCount").at(0).body,
            "gameServerId=1&gameRoomStartTime=333&gameRoomId=22");
  EXPECT_TRUE(outcome(WebNetworkMgr::SendGetChatServerInfo()));

  answer("/login/GetChatServerInfo", {.body = R"({"lstChatServerInfo":[{"port":"70","lstChannelInfo":[
      {"startRoomID":21,"endRoomID":30,"langType":"en"},{"startRoomID":1,"endRoomID":10,"langType":"en"}]}]})"});
  const ChatServerInfo chat = outcome(WebNetworkMgr::SendGetChatServerInfo())->lstChatServerInfo.at(0);
  EXPECT_EQ(chat.port, 70);
  EXPECT_EQ(chat.GetRoomInfo("en")->startRoomID, 21);
  EXPECT_FALSE(chat.HasLangType("EN"));
  EXPECT_EQ(chat.GetMaxRoomID(), 30);
}

TEST_F(ServerLookups, WhoCountsSpectatorsSaysNothingOfARefusal) {
  answer("/login/ObserverRoomJoinCount", servers::failure(ResultType::DB_ERROR));
  EXPECT_FALSE(outcome(WebNetworkMgr::SendObserverRoomJoinCount(1, 22, 333)));
  EXPECT_EQ(popups(), 0);
}

}  // namespace
