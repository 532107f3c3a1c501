#include "app/all_mall.h"
#include "app/game_global.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/billing/test_store.h"
#include "core/saved.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

using DiamondsInTheMall = StoreCustomer;

TEST_F(DiamondsInTheMall, BringTheirLimitedBonusOnce) {
  PRODUCT_BONUS_INFO bonus{
      .seq = 70, .productType = Define::PRODUCT_TYPE::PRODUCT_TYPE_IAP_LIST, .productID = 1};
  bonus.limitCount = 1, bonus.startDateTime = bonus.endDateTime = -1;
  bonus.bonusReward[0] = {Define::ITEM_TYPE::ITEM_TYPE_VEY, 0, 700, "mail_reward", "mail_reward_desc"};
  servers().state<servers::Catalogue>().bonuses.push_back(bonus);
  AllMall::SendGetWebDataProductBonus();
  Saved<std::string>("Shop").set("seen"), go(SCENE_SHOP), open(PopupType::WALLET_MALL),
      waitFor("50 Diamonds");
  const int64_t before = global().WalletInfo.cash_value;
  const Thing product{"btn_purchase", "50 Diamonds"};
  tap(product), tap("btn_ok"), tap("btn_cancel"), waitFor("not completed"), tap("OK");
  NetworkProcess::Send_CG_UPDATE_IAP_INFO(), pass(0.5);
  EXPECT_TRUE(sees("event_limit_1")) << "nothing was bought";
  tap(product), tap("btn_ok"), tap("Take it"), waitFor("Your bonus is in the mailbox");
  tap("OK"), pass(5), picture("limited_bonus_taken");
  EXPECT_FALSE(sees("event_limit_1"));
  tap(product), tap("btn_ok"), pay();
  EXPECT_FALSE(shows("Your bonus is in the mailbox"));
  EXPECT_EQ(global().WalletInfo.cash_value, before + 100);
  EXPECT_EQ(mails(), 1u);
  restart(), open(PopupType::WALLET_MALL), waitFor("50 Diamonds"), pass(0.5);
  EXPECT_FALSE(sees("event_limit_1"));
}

}  // namespace
