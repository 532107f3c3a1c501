#include "servers/mailbox.h"

#include <gtest/gtest.h>

#include "data/tables/data_manager.h"
#include "net/messages/lobby.h"
#include "net/messages/mail.h"
#include "net/messages/owned_items.h"
#include "servers/test_client.h"

namespace servers {
namespace {

TEST(Mailbox, ExperienceThatIsTakenRaisesTheLevel) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::newPlayer, .taught = true});
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  const int64_t missing = tables().UserLevelToExp(2) - ann.userInfo.exp;
  P_CG_RECEIVE_MAIL request;
  request.userMailInfo = mail(ann, {Define::ITEM_TYPE::ITEM_TYPE_USER_EXP, 0, missing, {}, {}});
  EXPECT_EQ(client.ask<P_GC_USER_LEVEL_UP>(request).level, 2);
  EXPECT_EQ(client.next<P_GC_RECEIVE_MAIL_USER_EXP>().userInfo.exp, tables().UserLevelToExp(2));
}

TEST(Mailbox, EachOfSeveralTicketsBringsSomething) {
  using enum Define::ITEM_TYPE::Type;
  DataManager::get().LoadData();
  Servers servers;
  TestClient client(servers);
  Player& ann = client.logIn("ann");
  const auto take = [&](int32_t type, int64_t count) {
    P_CG_RECEIVE_MAIL request;
    request.userMailInfo = mail(ann, {type, 1, count, {}, {}});
    return request;
  };
  const auto countOf = [](const auto& told) {
    return std::ranges::count_if(told.userItemInfo, [](const auto& item) { return item.seq > 0; });
  };
  client.send(take(ITEM_TYPE_CHARACTER_TICKET, 2));
  for (int i = 0; i < 2; ++i) client.next<P_GC_UPDATE_OTHER_ITEM>();  // the fragments of each
  EXPECT_EQ(countOf(client.next<P_GC_RECEIVE_MAIL_CHARACTER>()), 2);
  EXPECT_EQ(countOf(client.ask<P_GC_RECEIVE_MAIL_SKILLCARD>(take(ITEM_TYPE_SKILLCARD_TICKET, 3))), 3);
  EXPECT_EQ(countOf(client.ask<P_GC_RECEIVE_MAIL_GOODS>(take(ITEM_TYPE_GOODS_TICKET, 10))), 10);

  const auto dust = client.ask<P_GC_RECEIVE_MAIL_OTHER>(take(ITEM_TYPE_DICE_DUST_TICKET, 3)).userItemInfo;
  EXPECT_EQ(dust.itemtype, ITEM_TYPE_DICE_DUST);
  EXPECT_EQ(dust.value, 500 + 3 * 10) << "of which the account had 500 before";
}

TEST(Mailbox, InksComeOneByOneAndEachDriesUp) {
  DataManager::get().LoadData();
  Servers servers({.account = AccountKind::newPlayer});
  TestClient client(servers);
  P_CG_RECEIVE_MAIL request;
  request.userMailInfo =
      mail(client.logIn("ann"), {Define::ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_MATERIAL, 1, 3, {}, {}});
  const auto told = client.ask<P_GC_RECEIVE_MAIL_SKILLENCHANT_MATERIAL>(request).userItemInfo;
  EXPECT_EQ(std::ranges::count_if(
                told, [&](const auto& ink) { return ink.value == 1 && ink.limittime > servers.clock.now(); }),
            3);
}

}  // namespace
}  // namespace servers
