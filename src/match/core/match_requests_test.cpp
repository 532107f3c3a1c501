#include "match/core/match_requests.h"

#include <gtest/gtest.h>

#include "match/entry/test_online.h"
#include "net/messages/match_talk.h"

namespace {

struct MatchRequests : testing::Test, OnlineClient {};

TEST_F(MatchRequests, ChatIsLimitedByItsBytes) {
  const std::string line(125, 'a');
  EXPECT_TRUE(NetworkProcess::Send_CG_INGAME_CHAT(line + "가", true));
  EXPECT_FALSE(NetworkProcess::Send_CG_INGAME_CHAT(line + "가a", true));
  pass(0.3);
  ASSERT_EQ(servers.heard<P_CG_INGAME_CHAT>().size(), 1);
  EXPECT_EQ(servers.heard<P_CG_INGAME_CHAT>()[0].chat.view(), line + "가");
}

}  // namespace
