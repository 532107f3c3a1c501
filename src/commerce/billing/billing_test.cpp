#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "commerce/billing/billing_controller.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/billing/test_store.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"

namespace {

using servers::WebReply;
using servers::WebRequest;

constexpr const char *grantPath = "/billing/GiveMeInAppItem", *buyPath = "/pay/stand-in/buy";
constexpr const char *arrived = "@BILLING_SUCCESS", *notYet = "could not be delivered yet";

class StorePurchase : public PlatformUser {
 protected:
  void SetUp() override {
    Playing::SetUp();
    before_ = player().wallet.cash_value;
  }
  void order() { TesslyBillingController::instance().BuyItem({"pavlek.diamonds.50", 0, "50 diamonds"}); }
  void pay() {
    order();
    tap("@stand_in_store_buy");
  }
  void dismiss(const char* message) {
    waitFor(message);
    tap("btn_ok");
  }
  void fail(const char* path, bool afterDoingIt) {
    servers().replace(path, [=](const WebRequest& request) {
      if (afterDoingIt) servers::WebAnswer::all().at(path)(request);
      return WebReply{.status = 500};
    });
  }
  void expectGranted(int times) {
    pass(1);
    EXPECT_EQ(player().wallet.cash_value, before_ + 50 * times);
    EXPECT_EQ(global().WalletInfo.cash_value, before_ + 50 * times);
  }
  void expectOnceForGood() {
    expectGranted(1);
    restart();
    expectGranted(1);
    EXPECT_FALSE(shows(arrived));
  }

  int64_t before_ = 0;
};

TEST_F(StorePurchase, TheStandInSaysWhatItIsAndGrantsOnce) {
  const int64_t vip = player().privilege.vip_exp;
  order();
  waitFor("@stand_in_store_question");
  pass(0.5);
  picture("stand_in_store");
  tap("btn_cancel");
  dismiss("@Billing_CANCELED");
  expectGranted(0);
  pay();
  waitFor(arrived);
  PopupManager::ShowPopupEx({.message = "Something else"});
  tap("btn_ok");
  dismiss(arrived);
  EXPECT_EQ(player().privilege.vip_exp, vip + 10);
  EXPECT_EQ(billingState()._total_billing_value, 1);
  EXPECT_EQ(StoreFront::Instance().GetIapPackageCurrency("package.start"), "usd");
  expectOnceForGood();
}

TEST_F(StorePurchase, AGrantNamesTheDeviceAsTheServiceReadsIt) {
  std::string device;
  servers().replace(grantPath, [&](const WebRequest& request) {
    device = request.text("trakcerID");  // so misspelt
    return servers::WebAnswer::all().at(grantPath)(request);
  });
  pay();
  dismiss(arrived);
  EXPECT_FALSE(device.empty());
}

TEST_F(StorePurchase, AClientThatIsKilledAfterPayingGetsItAtTheNextStart) {
  bool isPaid = false;
  servers().replace(buyPath, [&](const WebRequest& request) {
    isPaid = true;
    return servers::WebAnswer::all().at(buyPath)(request);
  });
  fail(grantPath, false);
  order();
  waitFor("@stand_in_store_buy");
  pass(0.5);
  tap("btn_ok");
  waitUntil([&] { return isPaid; });
  EXPECT_EQ(player().wallet.cash_value, before_);
  servers().restore();
  restart();
  waitFor(arrived);
  expectOnceForGood();
}

TEST_F(StorePurchase, AGrantThatFailedIsMadeUpForInsteadOfBeingPaidAgain) {
  fail(grantPath, false);
  pay();
  waitFor(notYet);
  picture("purchase_not_delivered");
  tap("btn_ok");
  expectGranted(0);
  servers().restore();
  pay();
  waitFor(arrived);
  expectOnceForGood();
}

TEST_F(StorePurchase, AGrantWhoseAnswerIsLostIsNotRepeated) {
  fail(grantPath, true);
  pay();
  dismiss(notYet);
  servers().restore();
  expectGranted(1);
  EXPECT_EQ(billingState()._total_billing_value, 1) << "what may have changed is loaded anew";
  expectOnceForGood();
}

TEST_F(StorePurchase, APaymentWhoseAnswerIsLostIsRestoredOnce) {
  fail(buyPath, true);
  pay();
  dismiss("BI:0(15)");
  expectGranted(0);
  servers().restore();
  servers().delay(grantPath, 1);  // so that both find the payment open
  TesslyBillingController::instance().RestoreItem();
  TesslyBillingController::instance().RequestRedeemItem();
  dismiss(arrived);
  pass(1);
  EXPECT_EQ(popups(), 0) << "its second grant would be refused";
  expectOnceForGood();
}

struct StoreAndAdverts : Playing {
  StoreAndAdverts() {
    startsByItself = false;
    startsAsAWhole = true;
  }
  void enterWalletMall() {
    reachTheLobby(*this);
    pass(0.5);
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::SHOP);
    waitFor("@iap_diamonds_50");
    pass(1);
  }
};

TEST_F(StoreAndAdverts, SellInTheWalletMallAlsoAfterALostConnection) {
  start();
  downloadAndPlay(*this);
  enterWalletMall();
  const int64_t before = player().wallet.cash_value;
  picture("store_wallet_mall");
  tap({"btn_purchase", "@iap_diamonds_50"});
  tap("btn_ok");
  waitFor("@stand_in_store_question");
  servers().cut();
  waitFor(connectionLost, 20);
  pass(0.5);
  EXPECT_FALSE(shows("@Billing_CANCELED"));
  tap("OK");
  enterWalletMall();
  tap({"btn_purchase", "@iap_diamonds_50"});
  tap("btn_ok");
  picture("store_sheet");
  tap("@stand_in_store_buy");
  waitFor(arrived);
  tap("OK");
  EXPECT_EQ(global().WalletInfo.cash_value, before + 50);
  const size_t mails = player().state<servers::Mailbox>().mails.size();
  tap("btn_ad");
  tap("@shop_watch");
  pass(1);
  picture("store_advert_paid");
  EXPECT_EQ(player().state<servers::Mailbox>().mails.size(), mails + 1);
}

TEST_F(StorePurchase, EachFailureOfTheStoreOrTheServiceIsTold) {
  const std::tuple<const char*, int, const char*> steps[] = {{"Init", 3, "SS:3"},
                                                             {"QueryInventoryItemInfo", 5, "QI:0(5)"},
                                                             {"BuyItem", 6, "BI:0(6)"},
                                                             {"BuyItem", -803, "MyCardError"},
                                                             {"BuyItem", -425, "ChinaBillingError_why"}};
  allowFlaw("ChinaBillingError_");
  for (const auto& [method, code, told] : steps) {
    desktop::replace(std::string("BillingPlugin.") + method, desktop::failure(code, "why"));
    order();
    dismiss(told);
    desktop::restore();
    signInAtPlatform(player());
  }
  desktop::replace("BillingPlugin.BuyItem", desktop::success({{"payment_key", "made up"}}));
  order();
  dismiss("no receipt");
  const std::tuple<int, int, const char*> refusals[] = {
      {-10000, 0, "already received"}, {-1, -109, "(TE:-109)"}, {-1, -112, "TE:-112/WE:-1"}};
  for (const auto& [result, code, told] : refusals) {
    const WebReply reply =
        servers::json({{"result", result}, {"tesslyErrorCode", code}, {"isNoShowErrorLog", true}});
    servers().replace(grantPath, [reply](const WebRequest&) { return reply; });
    order();
    dismiss(told);
  }
  TesslyBillingController::instance().BuyPackageItem(-5, {"pavlek.package.start"});
  waitFor(text::of("ERROR_IAP_BUY_FAILED"));
  desktop::replace("BillingPlugin.Init", desktop::failure(14));
  order();
  dismiss("text messages");
  desktop::restore();
  order();
  dismiss("text messages");
  expectGranted(0);
}

TEST_F(StorePurchase, ABoughtCharacterIsSeenBeforeItsArrivalIsTold) {
  servers().replace(grantPath, [](const WebRequest&) {
    return servers::success(
        {{"specificType", int{PacketReceiveGiveMeInAppItem::PROMOTION_CHARACTER}},
         {"promoCharData", {{"charGrade", 5}, {"charItemInfoID", 3}, {"createdSeq", 999}}}});
  });
  pay();
  waitUntil([this] { return sees("COMMON_GACHA_RESULT"); });
  pass(1);
  for (; sees("COMMON_GACHA_RESULT"); back(), pass(1)) EXPECT_FALSE(shows("@CHARCTER_BILLING_SUCCESS"));
  dismiss("@CHARCTER_BILLING_SUCCESS");
}

TEST_F(StorePurchase, OffersAreReadAndKeptWhenALookUpFails) {
  const char* const path = "/billing/GetWebDataEscalationStore";
  servers().replace(path, [](const WebRequest&) {
    return WebReply{.body = R"({"result":3,"LstData":{"4":{"1":{"productID":7,"isUse":0},
                                                        "2":{"productId":8,"IsUse":1}}}})"};
  });
  NetworkProcess::SendGetWebEscalationStore();
  pass(0.5);
  fail(path, false);
  NetworkProcess::SendGetWebEscalationStore();
  tap("btn_ok");
  const auto& steps = WebDataManager::instance()._mapEscalationMallInfo.at(4);
  EXPECT_EQ(steps.at(1).productID, 8);
  EXPECT_TRUE(steps.at(1).isUse);
  EXPECT_FALSE(steps.at(0).isUse);
}

TEST_F(StorePurchase, ABoughtStepGivesWayToTheNextAlsoAfterAListThatWasLostAtTheLogin) {
  const char* const path = "/billing/GetWebDataEscalationStoreUserBuyList";
  const auto offered = [] { return WebDataManager::instance().GetEscalationMallInfoByGroup(1)->group_seq; };
  fail(path, false);
  restart();
  EXPECT_EQ(offered(), 1);
  servers().replace(path, [](const WebRequest&) {
    return WebReply{.body = R"({"result":0,"lstData":[{"group":1,"group_seq":1,"buyCount":1}]})"};
  });
  pass(20);
  EXPECT_EQ(offered(), 2);
}

TEST_F(StorePurchase, WithoutOffersAndPaymentsThereIsNothingToTell) {
  WebDataManager::instance()._mapEscalationMallInfo[4];  // an offer that has ended
  servers().replace("/billing/GetWebDataEscalationStore",
                    [](const WebRequest&) { return WebReply{.body = R"({"lstData":[]})"}; });
  servers().replace("/billing/GetUserBillingInfo",
                    [](const WebRequest&) { return servers::success({{"userBillingInfo", nullptr}}); });
  NetworkProcess::SendGetWebEscalationStore();
  NetworkProcess::SendGetWebUserBillingInfo();
  pass(0.5);
  EXPECT_TRUE(WebDataManager::instance()._mapEscalationMallInfo.empty());
  EXPECT_EQ(popups(), 0);
}

TEST_F(StorePurchase, EachBuyerHearsHowTheOwnPurchaseEnded) {
  using billing::Outcome;
  auto& store = TesslyBillingController::instance();
  expectError("BuyItem - SKU is Empty");
  const BillingItemInfo diamonds{"pavlek.diamonds.50", 0, "50 diamonds"};
  const billing::Purchase unknown = store.BuyItem({}), left = store.BuyItem(diamonds),
                          taken = store.BuyItem(diamonds);
  EXPECT_EQ(unknown.value(), Outcome::notBought);
  tap("btn_cancel");
  waitUntil([&] { return left.done(); });
  EXPECT_EQ(left.value(), Outcome::notBought);
  EXPECT_FALSE(taken.done());
  tap("@stand_in_store_buy");
  waitUntil([&] { return taken.done(); });
  EXPECT_EQ(taken.value(), Outcome::granted);
}

TEST_F(StorePurchase, PromotionCodesAreKeptUntilTheNextAnswer) {
  const auto ask = [this] {
    const auto answered = engine::startFree(TesslyBillingController::GetPromoCode());
    waitUntil([&] { return answered.done(); });
    return answered.value();
  };
  servers().replace("/pay/promo/products", [](const WebRequest&) {
    return WebReply{.body = R"({"jsonResult":{"status":1,"result":{"products":["gem.1","gem.2"]}}})"};
  });
  EXPECT_TRUE(ask());
  EXPECT_EQ(TesslyBillingController::promoCodes(), (std::vector<std::string>{"gem.1", "gem.2"}));
  fail("/pay/promo/products", false);
  EXPECT_FALSE(ask());
  EXPECT_TRUE(TesslyBillingController::promoCodes().empty());
}

TEST(PurchasePayload, NamesOnlyWhatApplies) {
  const auto of = TesslyBillingController::GetPayLoad;
  EXPECT_EQ(of({.sku = "a", .popupStoreID = 0}, false), "");
  EXPECT_EQ(of({.sku = "a", .subscriptionMarketId = 0}, false), R"({"subscriptionId":"0"})");
  EXPECT_EQ(of({.sku = "a", .popupStoreID = 12, .levelUpPackage = 9}, true),
            R"({"popupStoreId":"12","selectGacha":"true","levelupPackage":"1"})");
}

}  // namespace
