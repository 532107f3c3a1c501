#include "app/profile_notice.h"

#include "net/game/test_wire.h"
#include "net/messages/chat.h"

namespace {

using ProfileNotice = WireTest;

TEST_F(ProfileNotice, TellsTheChatOnceOfChangesThatComeTogether) {
  BareServer chat;
  wire.Connect_Chat("127.0.0.1", chat.port);
  chat.accept();
  settle();
  const auto heard = [&] { return chat.take(wire.traffic(net::Line::chat).sent); };
  heard();
  for (int change = 0; change < 3; ++change) {
    tellChatOfProfileSoon();
    pass(0.6);
  }
  EXPECT_THAT(heard(), testing::IsEmpty());
  pass(0.6);
  pass(2);
  const auto told = heard();
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(told[0]->type, P_CH_USER_INFO_CHANGED::ID);
}

}  // namespace
