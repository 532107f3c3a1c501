#include "servers/mailbox.h"

#include <gtest/gtest.h>

#include "data/tables/data_manager.h"
#include "net/messages/lobby.h"
#include "net/messages/mail.h"
#include "servers/test_client.h"

namespace servers {
namespace {

TEST(Mailbox, ExperienceThatIsTakenRaisesTheLevel) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::newPlayer});
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  const int64_t missing = tables().UserLevelToExp(2) - ann.userInfo.exp;
  P_CG_RECEIVE_MAIL request;
  request.userMailInfo = mail(ann, {Define::ITEM_TYPE::ITEM_TYPE_USER_EXP, 0, missing, {}, {}});
  EXPECT_EQ(client.ask<P_GC_USER_LEVEL_UP>(request).level, 2);
  EXPECT_EQ(client.next<P_GC_RECEIVE_MAIL_USER_EXP>().userInfo.exp, tables().UserLevelToExp(2));
}

}  // namespace
}  // namespace servers
