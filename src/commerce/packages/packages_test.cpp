#include "commerce/packages/packages.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/room_events.h"
#include "app/web_data_manager.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/billing/test_store.h"
#include "commerce/packages/banner_offers.h"
#include "commerce/packages/timed_offers.h"
#include "core/time_manager.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "servers/adverts.h"
#include "servers/malls.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct Packages : StoreCustomer {
  void openMall(BannerMallArg::TAB_TYPE tab) {
    open({.popupType = PopupType::BANNER_MALL, .arg = BannerMallArg{._tabType = tab}});
  }
  void choose(const char* name) {
    scrollTo("LEFT/ScrollView", name);
    tap(name);
    pass(0.3);
  }
};

TEST_F(Packages, OneOfTheBannerMallIsGrantedOnceAndThenSoldOut) {
  openMall(BannerMallArg::TIME_LIMIT);
  choose("@package_dice");
  picture("banner_mall");
  const engine::Vec2 buy = sight::middleOf(the("btn_purchase_iap"));
  swipe(buy, buy, 0);
  swipe(buy, buy, 0);
  pass(0.5);
  picture("banner_question");
  tap("btn_ok");
  pay();
  EXPECT_EQ(mails(), 3u) << "one for each thing in it";
  EXPECT_FALSE(shows("@package_dice"));
  picture("banner_mall_bought");
  restart();
  openMall(BannerMallArg::TIME_LIMIT);
  EXPECT_FALSE(shows("@package_dice"));
  EXPECT_EQ(mails(), 3u);
}

TEST_F(Packages, BonusDiamondsAreToldBesideThePriceAndNotOnceMore) {
  openMall(BannerMallArg::TIME_LIMIT);
  choose("@package_travellers");
  picture("banner_bonus");
  EXPECT_TRUE(shows(text::of("banner_mall_bonus", 50)));
  EXPECT_TRUE(sees("Grid/slot_2"));
  EXPECT_FALSE(sees("Grid/slot_3")) << "two other things are in it";
}

TEST_F(Packages, TheNeededGradeIsReadBesideABonus) {
  openMall(BannerMallArg::NO_LIMIT);
  choose("Card Package");
  picture("banner_grade");
  const auto upperEdge = [this](const char* part, float side) {
    const engine::Vec2 middle = sight::middleOf(the(part));
    return middle.y + side * the(part).get<widget::Widget>()->height() / 2;
  };
  EXPECT_GE(upperEdge("vip_limit_label", -1), upperEdge("btn_purchase_iap/bonus", 1));
}

TEST_F(Packages, ACategoryListsOnlyItsOwn) {
  openMall(BannerMallArg::TIME_LIMIT);
  tap("btn_down");
  picture("banner_categories");
  tap("@shop_category_2");
  EXPECT_TRUE(shows("@package_dice"));
  EXPECT_FALSE(shows("@package_step_1"));
  EXPECT_FALSE(sees("btn_4")) << "the choice has closed";
  tap("btn_down");
  tap("@shop_category_1");
  EXPECT_TRUE(shows("@package_step_1"));
  EXPECT_FALSE(shows("@package_dice"));
}

TEST_F(Packages, TheChosenOneStaysChosenWhenAnotherComesAboveIt) {
  openMall(BannerMallArg::TIME_LIMIT);
  choose("@package_travellers");
  allMall().AddMallItem({.seq = 90'000,
                         .mallType = Define::MALL_TYPE::MALL_TYPE_BANNER,
                         .mallIndex = BannerMallArg::TIME_LIMIT,
                         .displayOrder = BannerOffer::ordersPerCategory - 1,
                         .productID = -1,
                         .startDate = -1,
                         .endDate = -1,
                         .userType = -1});
  allMall().loaded();
  pass(0.3);
  EXPECT_TRUE(shows(text::of("banner_mall_bonus", 50)));
}

struct NewcomersPackages : Packages {
  NewcomersPackages() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersPackages, TheMallOpensWhereSomethingIsLeftToBuy) {
  open(PopupType::BANNER_MALL);
  tap("btn_purchase_iap");
  tap("btn_ok");
  pay();
  EXPECT_FALSE(canTap("btn_purchase_iap")) << "the newcomers' tab had one package";
  back();
  open(PopupType::BANNER_MALL);
  EXPECT_TRUE(canTap("btn_purchase_iap"));
}

TEST_F(Packages, AnEscalationGoesOnToItsNextStep) {
  openMall(BannerMallArg::TIME_LIMIT);
  choose("@package_step_1");
  tap("btn_purchase_iap");
  tap("btn_ok");
  pay();
  waitFor("@package_step_2");
  EXPECT_FALSE(shows("@package_step_1"));
}

TEST_F(Packages, AStarterPackageIsCoveredOnceItIsBoughtAndThePopupGoesWithTheSecond) {
  IapStartPackageHelper::ShowStartPackagePopup(true);
  pass(1);
  picture("starter_packages");
  tap("item01/btn_buy");
  pay();
  picture("starter_package_bought");
  EXPECT_TRUE(sees("item01/buy_complete"));
  EXPECT_FALSE(sees("item02/buy_complete"));
  tap("item02/btn_buy");
  pay();
  EXPECT_EQ(PopupManager::GetPopupRoot(PopupType::IAP_START_PACKAGE), nullptr);
  EXPECT_FALSE(IapStartPackageHelper::CanBuy());
}

TEST_F(Packages, AStarterPackageIsNotSoldWhenItsTimeIsOver) {
  global().ownRecords().privilegeInfo.startPackageLimitTime = now() + 4;
  IapStartPackageHelper::ShowStartPackagePopup(true);
  pass(5);
  EXPECT_EQ(textOf("time/Label"), "00:00:00");
  tap("item01/btn_buy");
  EXPECT_TRUE(shows("This sale has ended."));
  EXPECT_EQ(popups(), 1);
}

TEST_F(Packages, TheMonthsPackagesAreEachSoldOnceAndStayAwayForADay) {
  IapPackageHelper::ShowPackagePopup_InAppLimitMonthly(true);
  pass(1);
  picture("monthly_packages");
  tap("item02/btn_buy");
  pay();
  EXPECT_TRUE(sees("item02/buy_complete"));
  EXPECT_FALSE(sees("item01/buy_complete"));
  tap("btn_today_close");
  pass(0.5);

  // They are offered after a match.
  global().currentScene = SCENE_GAME;
  global().ChangeScene(SCENE_LOBBY);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  roomEvents()._isPrevMatchPlayedForLimitInAppPackage = true;
  const auto isOffered = [this] {
    IapPackageHelper::ShowPackagePopup_InAppLimitMonthly(false);
    pass(0.5);
    return PopupManager::GetPopupRoot(PopupType::MONTHLY_LIMIT_PACKAGE) != nullptr;
  };
  EXPECT_FALSE(isOffered());
  TimeManager::AddTestAddTime(TimeManager::DAY_SEC);
  EXPECT_TRUE(isOffered());
}

TEST_F(Packages, AGiftIsPaidWithTheLastCouponAndItsTabGoes) {
  player().wallet.event_cash = global().ownRecords().WalletInfo.event_cash = 1;
  openMall(BannerMallArg::EVENT_SHOP);
  picture("special_shop");
  tap("btn_purchase_free");
  picture("special_purchase");
  tap("btn_purchase");
  tap("btn_ok");
  waitFor("@s_success_special_shop");
  pass(1);
  EXPECT_EQ(global().WalletInfo.event_cash, 0);
  EXPECT_EQ(mails(), 3u);
  EXPECT_FALSE(sees("btn_limit_special"));
}

TEST_F(Packages, AGiftWhoseAnswerIsLostIsNotPaidAgainAsTold) {
  constexpr const char* gift = "/billing/GiveMeEventItem";
  servers().replace(gift, [](const servers::WebRequest& request) {
    servers::WebAnswer::all().at(gift)(request);
    return servers::WebReply{.status = 500};
  });
  player().wallet.event_cash = global().ownRecords().WalletInfo.event_cash = 2;
  openMall(BannerMallArg::EVENT_SHOP);
  tap("btn_purchase_free");
  tap("btn_purchase");
  tap("btn_ok");
  waitFor("@web_perhaps_done");
  pass(0.5);
  picture("special_lost");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(popups(), 1) << "only the mall";
  EXPECT_EQ(global().WalletInfo.event_cash, 1);
  EXPECT_TRUE(shows(text::of("Craft_MinMax_Count", 1, 2))) << "it counts as bought";
  picture("special_lost_mall");
}

TEST_F(Packages, ALowGradeIsOfferedTheShop) {
  global().ownRecords().curUserVipInfo = &tables()._vipInfoList[0];
  openMall(BannerMallArg::NO_LIMIT);
  choose("@package_cards");
  tap("btn_purchase_iap");
  waitFor("@BANNER_MALL_VIP_LIMIT_BUY_ERROR");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(scene(), SCENE_SHOP);
}

TEST_F(Packages, APassIsExtendedOnlyShortlyBeforeItsEnd) {
  openMall(BannerMallArg::NO_LIMIT);
  choose("No Adverts for a Month");
  picture("banner_advert_pass");
  choose("Card Subscription");
  picture("banner_card_pass");
  tap("btn_monthly_detail");
  picture("banner_cards");
  back();
  choose("Day Pass");
  picture("banner_day_pass");
  tap("btn_purchase_monthly");
  tap("btn_ok");
  pay();
  choose("Day Pass");
  tap("btn_purchase_monthly");
  EXPECT_TRUE(shows(text::of("s2114")));
  pass(3);
  global().ownRecords().privilegeInfo.daypass_limitTime = now() + TimeManager::DAY_SEC;
  tap("btn_purchase_monthly");
  EXPECT_FALSE(shows(text::of("s2114")));
  EXPECT_TRUE(canTap("btn_ok"));
}

TEST_F(Packages, APassThatSparesAdvertsCountsAtOnceBesideManyAdverts) {
  for (int32_t type = 1; type < ADVERTISING_TYPE::AD_END; ++type) servers::countForAdvert(player(), type);
  openMall(BannerMallArg::NO_LIMIT);
  choose("No Adverts for a Month");
  const std::string price = textOf("btn_purchase_monthly/lbl_price");
  tap("btn_purchase_monthly");
  tap("btn_ok");
  pay();
  pass(1);
  EXPECT_NE(textOf("btn_purchase_monthly/lbl_price"), price) << "it tells how long the pass runs";
}

TEST_F(Packages, ThePopupsByGradeAndWithContentsAskFirst) {
  IapPackageHelper::ShowPackagePopup(&tables()._lstIapPackageCondition[0], -1);
  pass(1);
  picture("vip_package");
  tap("btn_purchase");
  picture("vip_package_question");
  tap("btn_ok");
  pay();
  open({.popupType = PopupType::IAP_PACKAGE_APPLE_REVIEW,
        .arg = IapPackageContentsArg{tables().iapPackageMap.find(103)}});
  picture("package_contents");
  tap("btn_purchase");
  tap("btn_cancel");
  EXPECT_EQ(popups(), 0);
}

TEST_F(Packages, UrgentOffersRunBetweenTheirDatesTheNewestFirst) {
  const int64_t now = servers().clock.now();
  auto& offers = billingState()._lstUrgencyPopupStore;
  const auto add = [&](int32_t id, int64_t start, int64_t end) {
    URGENCY_POPUP_STORE offer;
    offer.id = id;
    offer.StartDate = start;
    offer.EndDate = end;
    offers.push_back(offer);
  };
  offers.clear();
  add(3, now - 9, now + 9);
  add(8, now - 9, now + 9);
  add(5, now + 60, now + 90);
  add(9, now - 9, now - 5);
  const auto running = GetUrgencyPopupStoreList(true);
  ASSERT_FALSE(running.empty());
  EXPECT_EQ(running.front().id, 8);
  billingState()._lstPopupStoreBuy = {8};
  EXPECT_EQ(GetUrgencyPopupStoreList(true).front().id, 3);
}

}  // namespace
