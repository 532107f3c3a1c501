#include "net/web/test_web_requests.h"

namespace {

struct FakeWebServer : WebRequests {};

TEST_F(FakeWebServer, AnswersAfterASecondWithoutTheNetwork) {
  SendRanks request;
  request.UseFakeServer = true;
  const auto sent = web::send(request, web::locked);
  pass(1);
  EXPECT_TRUE(!sent.done() && global().IsLockPacket());
  pass(0.5);
  const auto& users = sent.value()->lstUserInfo;
  ASSERT_EQ(users.size(), 3u);
  EXPECT_EQ(users[2].rank, 5);
  EXPECT_EQ(users[2].nickname, "Name_20");
  EXPECT_FALSE(global().IsLockPacket());

  expectError("Can not handle - ProcessRollbackWithdraw");
  std::vector<web::Sent<ReceiveUsers>> all;
  for (int name = 0; name <= SendType::GetHardcoreCurLadderRankList; ++name) {
    request.sendType = SendType::Type(name);
    all.push_back(web::send(request));
  }
  pass(1.5);
  EXPECT_EQ(std::ranges::count_if(all, [](const auto& one) { return bool(one.value()); }), 24)
      << "as many as have a made-up reply";
  EXPECT_EQ(all[SendType::GetAllFriendList].value()->lstUserInfo.size(), 144u);
  EXPECT_TRUE(servers.heard(ranks).empty());
}

}  // namespace
