#include "app/all_mall.h"
#include "app/game_global.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/billing/test_store.h"
#include "core/saved.h"
#include "net/messages/membership.h"
#include "net/messages/packet_ids.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct DiamondsInTheMall : StoreCustomer {
  void prepare() override {
    StoreCustomer::prepare();
    PRODUCT_BONUS_INFO bonus{
        .seq = 70, .productType = Define::PRODUCT_TYPE::PRODUCT_TYPE_IAP_LIST, .productID = 1};
    bonus.limitCount = 1;
    bonus.startDateTime = bonus.endDateTime = -1;
    bonus.bonusReward[0] = {Define::ITEM_TYPE::ITEM_TYPE_VEY, 0, 700, "mail_reward", "mail_reward_desc"};
    servers().state<servers::Catalogue>().bonuses.push_back(bonus);
    AllMall::SendGetWebDataProductBonus();
    Saved<std::string>("Shop").set("seen");
    go(SCENE_SHOP);
    enter();
  }
  void enter() {
    open(PopupType::WALLET_MALL);
    waitFor("@iap_diamonds_50");
    pass(0.5);
  }
  bool offersBonus() {
    back();
    pass(0.5);
    enter();
    return sees("event_limit_1");
  }
  // The billing service fails, before or after it has granted the purchase.
  void loseGrant(bool isGranted) {
    const char* const path = "/billing/GiveMeInAppItem";
    servers().replace(path, [=](const servers::WebRequest& request) {
      if (isGranted) servers::WebAnswer::all().at(path)(request);
      return servers::WebReply{.status = 500};
    });
    tap(product);
    tap("btn_ok");
    tap("@stand_in_store_buy");
    waitFor("@BILLING_ERROR_MESSAGE");
    servers().restore();
    pass(0.5);
    EXPECT_FALSE(shows("@MISSION_BUY_PRODUCT_WITH_REWARD_TOAST_MSG"));
    tap("OK");
    pass(1);
  }

  const Thing product{"btn_purchase", "@iap_diamonds_50"};
};

TEST_F(DiamondsInTheMall, BringTheirLimitedBonusOnce) {
  const int64_t before = global().WalletInfo.cash_value;
  tap(product);
  tap("btn_ok");
  tap("btn_cancel");
  waitFor("@Billing_CANCELED");
  tap("OK");
  NetworkProcess::Send_CG_UPDATE_IAP_INFO();
  pass(0.5);
  EXPECT_TRUE(sees("event_limit_1")) << "nothing was bought";
  tap(product);
  tap("btn_ok");
  tap("@stand_in_store_buy");
  waitFor("@MISSION_BUY_PRODUCT_WITH_REWARD_TOAST_MSG");
  tap("OK");
  pass(5);
  picture("limited_bonus_taken");
  EXPECT_FALSE(sees("event_limit_1"));
  tap(product);
  tap("btn_ok");
  pay();
  EXPECT_FALSE(shows("@MISSION_BUY_PRODUCT_WITH_REWARD_TOAST_MSG"));
  EXPECT_EQ(global().WalletInfo.cash_value, before + 100);
  EXPECT_EQ(mails(), 1u);
  restart();
  enter();
  EXPECT_FALSE(sees("event_limit_1"));
}

TEST_F(DiamondsInTheMall, AreListedAlsoWhereTheServerFirstRefuses) {
  back();
  pass(0.5);
  servers().refuse<P_CG_REFRESH_STORE_SUBSCRIPTION>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  open(PopupType::WALLET_MALL);
  pass(1);
  EXPECT_FALSE(canTap(product));
  servers().restore();
  waitFor("@iap_diamonds_50");
}

TEST_F(DiamondsInTheMall, KeepTheirBonusUntilTheyAreDelivered) {
  loseGrant(false);
  EXPECT_TRUE(offersBonus());
  tap(product);
  tap("btn_ok");
  pay();
  pass(0.5);  // this only delivers what was paid before
  EXPECT_EQ(mails(), 1u);
  EXPECT_FALSE(offersBonus());
}

TEST_F(DiamondsInTheMall, OfferNoBonusThatCameWithoutAWord) {
  loseGrant(true);
  EXPECT_EQ(mails(), 1u);
  EXPECT_FALSE(offersBonus());
}

}  // namespace
