#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "servers/mailbox.h"
#include "servers/test_client.h"
#include "servers/test_purchase.h"

namespace servers {
namespace {

struct BillingServer : testing::Test {
  BillingServer() { DataManager::get().LoadData(); }
  Servers servers{{.account = AccountKind::newPlayer}};
};

TEST_F(BillingServer, DiamondsComeWithTheBonusOfTheGradeBeforeThePurchase) {
  Player& ann = servers.signIn("ann");
  for (const auto& [vipExp, diamonds] : {std::pair(0, 270), {99, 270}, {100, 275}, {500, 280}, {2000, 286}}) {
    ann.privilege.vip_exp = vipExp;
    const int64_t before = ann.wallet.cash_value;
    buy(ann, "pavlek.diamonds.270");
    EXPECT_EQ(ann.wallet.cash_value, before + diamonds) << vipExp;
  }
}

TEST_F(BillingServer, ADayPassBringsItsRewardOnEachOfItsSevenDays) {
  servers.clock.set(servers.clock.tomorrow() - 10);
  Player& ann = servers.signIn("ann");
  const auto diamonds = [&] {
    return std::ranges::count(ann.state<Mailbox>().mails, Define::ITEM_TYPE::ITEM_TYPE_CASH,
                              &USER_MAIL_INFO::itemType);
  };
  const auto visit = [&] { TestClient(servers).logIn("ann"); };
  visit();
  EXPECT_EQ(diamonds(), 0);
  {
    TestClient client(servers);
    client.logIn("ann");
    buy(ann, "pavlek.pass.day");
    EXPECT_EQ(diamonds(), 1);
    servers.step(20);
    EXPECT_EQ(diamonds(), 2) << "midnight came while she played";
  }
  for (int day = 3; day <= 9; ++day) {
    servers.clock.set(servers.clock.tomorrow());
    visit(), visit();
    EXPECT_EQ(diamonds(), std::min(day, 7));
  }
}

}  // namespace
}  // namespace servers
