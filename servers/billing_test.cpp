#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "servers/adverts.h"
#include "servers/duelist_pass.h"
#include "servers/mailbox.h"
#include "servers/test_client.h"
#include "servers/test_purchase.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;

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
    visit();
    visit();
    EXPECT_EQ(diamonds(), std::min(day, 7));
  }
}

TEST_F(BillingServer, ASpecialPassThatArrivesLateTakesNoPremiumPassAway) {
  Player& ann = servers.signIn("ann");
  buy(ann, "pavlek.pass.premium", R"({"duelistPackage":"2"})");
  buy(ann, "pavlek.pass.special", R"({"duelistPackage":"1"})");
  EXPECT_EQ(ann.state<SeasonPass>().info.id, DUELIST_TYPE::PREMIUM);
}

TEST_F(BillingServer, APassThatIsExtendedInItsLastDaysBringsTheRewardsForThat) {
  Player& ann = servers.signIn("ann");
  auto& mails = ann.state<Mailbox>().mails;
  int passes = 0;
  for (const IAP_INFO& product : tables()._iapInfoMap) {
    const REWARD_ITEM_INFO& pass = product.rewardItemInfo;
    const auto* terms = data::firstWhere(tables()._itemDayPassExtendList,
                                         [&](const auto& row) { return row.id == pass.reward_iteminfoID; });
    if (!terms || pass.reward_ItemType == ITEM_TYPE_CASH) continue;
    SCOPED_TRACE(product.productID);
    ++passes;
    const auto extensionsPaid = [&] {
      return std::ranges::count_if(terms->rewardItemInfo, [&](const REWARD_ITEM_INFO& reward) {
        return reward.reward_ItemType > 0 && std::ranges::any_of(mails, [&](const USER_MAIL_INFO& one) {
                 return one.itemType == reward.reward_ItemType &&
                        one.itemValue == reward.reward_iteminfo_value;
               });
      });
    };
    const auto end = [&] {
      return pass.reward_ItemType == ITEM_TYPE_DAY_PASS                 ? ann.privilege.daypass_limitTime
             : pass.reward_ItemType == ITEM_TYPE_SKILLCARD_SUBSCRIPTION ? ann.privilege.subscribe_limitTime
                                                                        : adFreeUntil(ann);
    };
    mails.clear();
    buy(ann, product.productID_Google.str());
    EXPECT_EQ(extensionsPaid(), 0) << "it is new";
    servers.clock.set(end() - terms->remainDayCount * day + 60);
    mails.clear();
    buy(ann, product.productID_Google.str());
    EXPECT_EQ(extensionsPaid(), 2);
  }
  EXPECT_EQ(passes, 3);
}

}  // namespace
}  // namespace servers
