#include "net/messages/shop.h"

#include "app/all_mall.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "commerce/shared/test_mails.h"
#include "commerce/shop/paid_services.h"
#include "commerce/shop/vip.h"
#include "commerce/shop/wallet_mall.h"
#include "commerce/shop/wallet_row.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "net/messages/adverts.h"
#include "net/messages/lobby.h"
#include "net/messages/offers.h"
#include "net/messages/powder_mall.h"
#include "servers/malls.h"
#include "servers/stamps.h"
#include "servers/strict.h"
#include "session/ads_manager.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using enum Define::MALL_TYPE::Type;
using enum Define::ITEM_TYPE::Type;

struct Shop : MailCount {
  Shop() { startsByItself = false; }
  void prepare() override {}

  void enter() {
    start();
    Saved<std::string>("Shop").set("seen");
    go(SCENE_SHOP);
  }
  MALL_INFO& listed(int32_t productID) {
    return servers().state<servers::Catalogue>().entry(MALL_TYPE_RECOMMEND, productID / 100, productID);
  }
  static const WALLET_INFO& wallet() { return global().WalletInfo; }
  void earnVipPoints(int64_t total) {
    P_GC_UPDATE_IAP_INFO paid;
    player().privilege.vip_exp = total;
    paid.privilegeInfo = player().privilege;
    player().send(paid);
  }
  const Thing ticket{"btn_purchase", "75"};
};

struct ShopInKorean : Shop {
  ShopInKorean() { language = "kr"; }
};

TEST_F(Shop, APurchaseChangesWalletAndCountUntilItIsSoldOut) {
  enter();
  picture("shop");
  const int64_t before = wallet().cash_value;
  tap(ticket);
  picture("shop_question");
  EXPECT_TRUE(shows("Price: 75 Diamonds"));
  tap("btn_ok");
  EXPECT_TRUE(shows("purchase is complete"));
  tap("OK");
  EXPECT_EQ(wallet().cash_value, before - 75);
  EXPECT_TRUE(shows("1/2"));
  tap(ticket);
  tap("btn_ok");
  tap("OK");
  dragBy("@ticket_goods_good", {-400, 0});
  pass(1);
  picture("shop_sold_out");
  EXPECT_TRUE(shows("@shop_sold_out"));
  global().ownRecords().WalletInfo.cash_value = player().wallet.cash_value = 0;
  tap(ticket);
  EXPECT_TRUE(shows("@buy_count_error"));
  EXPECT_EQ(mails(), 2u);
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
}

TEST_F(Shop, IsNotEmptyWhileItsListIsOnTheWay) {
  servers().replace("/misc/MiscMallInfoAll",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  enter();
  EXPECT_TRUE(shows("@loading"));
  EXPECT_FALSE(shows("@list_is_empty"));
  servers().restore();
  waitUntil([this] { return canTap(ticket); }, 20);
}

TEST_F(Shop, ADoubleTapOnAPriceDoesNotAnswerTheQuestion) {
  enter();
  const engine::Vec2 price = sight::middleOf(the(ticket));
  swipe(price, price, 0);
  pass(0.25);
  swipe(price, price, 0);
  pass(1);
  EXPECT_TRUE(shows("Price: 75 Diamonds"));
}

TEST_F(Shop, ADoubleTapBuysOnce) {
  enter();
  tap(ticket);
  servers().delay<P_CG_BUY_RECOMMEND_MALL>(1);
  const engine::Vec2 yes = sight::middleOf(the("btn_ok"));
  swipe(yes, yes, 0);
  swipe(yes, yes, 0);
  waitFor("purchase is complete");
  pass(3);
  EXPECT_EQ(mails(), 1u);
}

TEST_F(Shop, APaymentIsStillWaitedForAfterACallToAMatch) {
  enter();
  servers().delay<P_CG_BUY_RECOMMEND_MALL>(8);
  tap(ticket);
  tap("btn_ok");
  pass(1);
  tellAtOnce({.popupType = PopupType::OKCANCEL, .message = "Your match begins!"});
  tap("btn_cancel");
  pass(1);
  if (canTap(ticket)) {
    tap(ticket);
    tap("btn_ok");
  }  // another message has freed the lock
  waitFor("purchase is complete");
  tap("OK");
  pass(8);
  EXPECT_EQ(mails(), 1u);
}

TEST_F(Shop, ARefusalAndALostConnectionSpendNothing) {
  enter();
  const int64_t before = wallet().cash_value;
  listed(101).endDate = servers().clock.now() - 1;
  tap(ticket);
  tap("btn_ok");
  waitFor("@ERROR_BUY_RECOMMEND_MALL");
  listed(101).endDate = -1;
  tap("OK");
  pass(1);
  restart();
  go(SCENE_SHOP);
  servers().delay<P_CG_BUY_RECOMMEND_MALL>(servers::Servers::forever);
  tap(ticket);
  tap("btn_ok");
  pass(0.5);
  servers().cut();
  waitFor(connectionLost);
  tap("OK");
  pass(1);
  restart();
  EXPECT_EQ(wallet().cash_value, before);
  EXPECT_EQ(mails(), 0u);
  servers().restore();
  go(SCENE_SHOP);
  tap(ticket);
  tap("btn_ok");
  waitFor("purchase is complete");
  tap("OK");
  EXPECT_EQ(wallet().cash_value, before - 75);
}

TEST_F(Shop, EachCounterTellsWhyItRefusesAndStaysOpen) {
  using enum PACKET_ERROR_CODE::Type;
  start();
  const WALLET_INFO before = wallet();
  const auto refused = [this](const char* why, const Thing& button) {
    tap("btn_ok");
    waitFor(why);
    if (popups() > 1) tap("OK");
    servers().restore();
    pass(3);
    EXPECT_TRUE(canTap(button));
  };
  servers().refuse<P_CG_BUY_ITEM_POWDER_MALL>(ERROR_BUY_ITEM_POWDER_MALL);
  open(PopupType::POWDER_MALL);
  tap("slot_0/btn_buy");
  refused("could not be bought", "slot_0/btn_buy");
  servers().refuse<P_CG_BUY_SLOT_POWDER_MALL>(ERROR_BUY_SLOT_POWDER_MALL);
  tap("slot_5/lock/btn_buy");
  refused("@ERROR_BUY_SLOT_POWDER_MALL", "slot_5/lock/btn_buy");
  servers().refuse<P_CG_REFRESH_POWDER_MALL>(ERROR_REFRESH_POWDER_MALL);
  tap("btn_refresh");
  refused("@ERROR_REFRESH_POWDER_MALL", "btn_refresh");
  back();

  // This refusal ends the connection.
  const Thing purse{"btn_purchase", "@shop_gold_5000"};
  servers().refuse<P_CG_BUY_ITEM>(ERROR_BUY_ITEM);
  openWalletMall(WalletMallTab::GOLD);
  tap(purse);
  tap("btn_ok");
  waitFor("could not be bought");
  waitFor(connectionLost);
  tap("OK");
  pass(1);
  servers().restore();
  restart();
  EXPECT_EQ(wallet().mystic_powder_value, before.mystic_powder_value);
  EXPECT_EQ(wallet().gold_value, before.gold_value);
  openWalletMall(WalletMallTab::GOLD);
  tap(purse);
  tap("btn_ok");
  waitUntil([&] { return wallet().gold_value == before.gold_value + 5000; });
  pass(1);
}

struct ShopWithAdverts : Shop {
  void enterWithAdverts() {
    start();
    Saved<std::string>("Shop").set("seen");
    loadAdverts();
  }
  void loadAdverts() {
    AdsManager::Initialize();
    waitUntil(AdsManager::IsLoaded);
  }
  size_t claims() { return servers().heard<P_CG_USE_ADVERTISING>().size(); }
};

TEST_F(ShopWithAdverts, AWatchedOnePaysInTheMaterialsAndAnAbortedOneDoesNot) {
  enterWithAdverts();
  go(SCENE_SHOP);
  tap("btn_tab_material");
  picture("shop_adverts");
  const Thing advert{"btn_ad", "0/3"}, watched{"btn_ad", "1/3"};
  tap(advert);
  tap("btn_cancel");
  pass(1);
  EXPECT_EQ(claims() + mails(), 0u);
  servers().refuse<P_CG_USE_ADVERTISING>(PACKET_ERROR_CODE::ERROR_USE_ADVERTISING);
  tap(advert);
  tap("btn_ok");
  waitFor(text::of("error_receive_AD"));
  servers().restore();
  pass(1);
  tap(advert);
  tap("btn_ok");
  waitFor("@AD_reward_alert_desc");
  pass(1);
  picture("shop_advert_watched");
  EXPECT_EQ(mails(), 1u);
  EXPECT_TRUE(shows("@cool_ad_time"));
  waitUntil([&] { return !shows("@cool_ad_time"); }, 70);
  tap(watched);
  servers().cut();
  waitFor(connectionLost);
  tap("OK");
  pass(1);
  EXPECT_EQ(mails(), 1u);
}

TEST_F(ShopWithAdverts, APauseEndsAlsoInARowThatIsNew) {
  std::erase_if(servers().state<servers::Catalogue>().entries, [](const MALL_INFO& offer) {
    return offer.mallType == MALL_TYPE_RECOMMEND && offer.mallIndex == 1;  // the first tab
  });
  enterWithAdverts();
  go(SCENE_SHOP);
  tap("btn_tab_material");
  tap({"btn_ad", "0/3"});
  tap("btn_ok");
  waitFor("@AD_reward_alert_desc");
  pass(1);
  restart();
  loadAdverts();
  go(SCENE_SHOP);
  tap("btn_tab_material");
  EXPECT_TRUE(shows("@cool_ad_time"));
  waitUntil([&] { return !shows("@cool_ad_time"); }, 70);
}

TEST_F(ShopWithAdverts, DiamondsByLevelAndNewPowderStockAreWatchedFor) {
  enterWithAdverts();
  openWalletMall(WalletMallTab::CASH);
  waitFor("@shop_advert_by_level");
  pass(1);
  picture("wallet_adverts");
  tap({"btn_ad", "@shop_advert_by_level"});
  tap("btn_ok");
  waitFor("@AD_reward_alert_desc");
  EXPECT_EQ(mails(), 1u);
  waitFor("@reset_ad_time");
  pass(3);
  picture("wallet_advert_used");
  back();

  open(PopupType::POWDER_MALL);
  const auto stock = [] {
    std::vector<int32_t> items;
    for (const auto& shelf : holdings().userPowderMallInfo.powderMallInfo) items.push_back(shelf.itemIndex);
    return items;
  };
  const auto before = stock();
  const int32_t paid = holdings().userPowderMallInfo.refreshCount;
  tap("btn_refresh_free");
  tap("btn_ok");
  waitUntil([&] { return stock() != before; });
  pass(0.5);
  picture("powder_mall_advert");
  EXPECT_EQ(textOf("btn_refresh_free/label_cost"), "1/3");
  EXPECT_EQ(holdings().userPowderMallInfo.refreshCount, paid);
}

TEST_F(Shop, WhatWasOnSaleForAWeekIsOnSaleAgainLater) {
  servers::countPurchase(player(), listed(101));
  enter();
  for (const int daysLater : {4, 4}) {  // each time other offers end, and all of them are listed anew
    servers().clock.set(servers().clock.now() + daysLater * 24 * 3600);
    restart();
    go(SCENE_SHOP);
  }
  EXPECT_TRUE(sees(ticket));
  EXPECT_EQ(servers::timesBought(player(), listed(101)), 0) << "also for who has bought the last one";
}

TEST_F(Shop, AnOfferLeavesTheShelfWhenItEnds) {
  listed(101).endDate = servers().clock.now() + 15;
  enter();
  EXPECT_TRUE(sees(ticket));
  waitUntil([&] { return !sees(ticket); }, 20);
}

// The servers refuse it, and break the connection with that.
TEST_F(Shop, AnOfferThatEndsBehindItsQuestionIsNotAskedFor) {
  listed(101).endDate = servers().clock.now() + 20;
  enter();
  tap(ticket);
  pass(20);
  tap("btn_ok");
  EXPECT_TRUE(shows(text::of("shop_0980")));
  picture("shop_ended");
  EXPECT_THAT(servers().heard<P_CG_BUY_RECOMMEND_MALL>(), testing::IsEmpty());
}

TEST_F(Shop, MedalsPayInTheirTabAndOwnedDecorationsAreSoldOut) {
  enter();
  tap("btn_tab_material");
  picture("shop_materials");
  tap("btn_tab_membership");
  picture("shop_membership");
  tap("btn_tab_medal");
  picture("shop_medals");
  EXPECT_TRUE(shows("@shop_sold_out"));
  EXPECT_FALSE(sees("icon_luxury"));
  tap({"btn_purchase", "40"});
  tap("btn_ok");
  tap("OK");
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_MEDAL, 1), 80);
  back();
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_TRUE(sees("diamond"));
}

TEST_F(Shop, MembershipPointsPayAndAreToldAnew) {
  enter();
  servers::membershipOf(player()).currentPoint = 250;
  NetworkProcess::Send_CG_USER_MEMBERSHIP_INFO(false);
  tap("btn_tab_membership");
  pass(0.3);
  EXPECT_EQ(textOf("membership_point/cell/label"), "250");
  servers().state<servers::Strict>().seed = 1;  // their reply has no points
  tap({"btn_purchase", "100"});
  tap("btn_ok");
  tap("OK");
  pass(3);
  picture("shop_points_spent");
  EXPECT_EQ(textOf("membership_point/cell/label"), "150");
}

TEST_F(Shop, LeadsToTheOtherShops) {
  start();
  go(SCENE_SHOP);
  picture("shop_guide");
  while (shows("@guide_tap_to_go_on")) tapAt({640, 100});
  tap("btn_04");
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::LUXURY_SHOP), nullptr);
  back();
  tap("btn_05");
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::SELECT_GACHA), nullptr);
  back();
  EXPECT_TRUE(sees("btn_01/new"));
  tap("btn_01");
  EXPECT_EQ(scene(), SCENE_MYCARD_PACK);
  back();
  EXPECT_FALSE(sees("btn_01/new")) << "the new cards have been seen";
  tap("btn_03");
  EXPECT_NE(scene(), SCENE_SHOP);
}

TEST_F(Shop, ANewcomerHasTheBoxUntilItEndsButNoMedals) {
  listed(4).userType = Define::USER_STAMP_TYPE::NEWBIE_ALL;
  start();
  Saved<std::string>("Shop").set("seen");
  global().ownRecords().gameRecordInfo.ladderType = Define::LADDER_TYPE_NEWBIE;
  global().ownRecords().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_2WEEK, servers().clock.now() + 12};
  go(SCENE_SHOP);
  tap("btn_tab_medal");
  EXPECT_TRUE(shows("@toast_newbie_medalshop"));
  EXPECT_FALSE(sees("btn_04"));
  tap("btn_tab_material");
  picture("shop_newcomer");
  EXPECT_TRUE(shows("@ticket_dust"));
  tap("btn_06");
  EXPECT_TRUE(sees("2_button/btn_gacha"));
  waitFor("@box_gacha_end_time", 15);
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_EQ(PopupManager::GetPopupRoot(PopupType::SELECT_GACHA), nullptr);
}

TEST_F(Shop, ADayPassShowsItsDaysAndThenThatItCanBeExtended) {
  player().privilege.daypass_iteminfoID = 1;
  player().privilege.daypass_limitTime = servers().clock.now() + 3 * TimeManager::DAY_SEC + 15;
  enter();
  EXPECT_FALSE(sees("Ticket/Purchase"));
  EXPECT_EQ(textOf("lblRemainDay"), "4d") << "the fourth has begun";
  EXPECT_FALSE(shows("@shop_day_pass_extend"));
  waitFor("@shop_day_pass_extend", 20);
  picture("shop_day_pass");
  tap("Ticket/Purchased");
  pass(1);
  picture("shop_day_pass_offer");
  EXPECT_TRUE(canTap({"BANNER_MALL_LIST", "Day Pass"}));
  EXPECT_TRUE(canTap("btn_purchase_monthly")) << "it is the one that was chosen";
}

TEST_F(Shop, WhereNothingIsDrawnThereAreNoOdds) {
  enter();
  tap(ticket);
  EXPECT_TRUE(canTap("btn_ok"));
  EXPECT_FALSE(sees("btn_probability"));
}

TEST_F(Shop, ChangedOffersEndTheVisit) {
  enter();
  tap(ticket);
  P_GC_REFRESH_WEB_DATA notice;
  notice.webRefreshType = Define::WEB_REFRESH_TYPE::ALL_MALL_INFO;
  player().send(notice);
  pass(2);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_TRUE(shows("has ended"));
  EXPECT_FALSE(shows("Buy "));
}

TEST_F(Shop, GoldIsBoughtForDiamondsByItsShortcut) {
  enter();
  back();
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::SHOP_GOLD);
  waitFor("@shop_gold_5000");
  pass(1);
  picture("wallet_gold");
  const WALLET_INFO before = wallet();
  tap({"btn_purchase", "@shop_gold_5000"});
  tap("btn_ok");
  waitFor("purchase is complete");
  tap("OK");
  EXPECT_EQ(wallet().gold_value, before.gold_value + 5000);
  EXPECT_EQ(wallet().cash_value, before.cash_value - 10);
  tap("tab01");
  picture("wallet_diamonds");
  EXPECT_TRUE(shows("@iap_diamonds_270"));
}

TEST_F(Shop, AReviewOfTheStoreSeesThePackagesInItsOwnTab) {
  enter();
  global()._versionServerType = VERSION_SERVER_TYPE::REVIEW;
  tap("btn_02");
  waitFor("@package_start");
  pass(0.5);
  picture("wallet_review");
  tap({"btn_detail", "@package_start"});
  pass(0.5);
  picture("wallet_review_package");
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::IAP_PACKAGE_APPLE_REVIEW), nullptr);
}

TEST_F(Shop, ABonusStandsOnTheCardAndIsToldAfterThePurchase) {
  using enum Define::PRODUCT_TYPE::Type;
  const auto offer = [this](int32_t productType, int32_t productID, int32_t limit) {
    PRODUCT_BONUS_INFO bonus{.seq = 50 + productType, .productType = productType, .productID = productID};
    bonus.limitCount = limit;
    bonus.startDateTime = bonus.endDateTime = -1;
    bonus.bonusReward[0] = {ITEM_TYPE_VEY, 0, 700, "mail_reward", "mail_reward_desc"};
    bonus.bonusReward[1] = {ITEM_TYPE_DICE_DUST_TICKET, 1, 2, "mail_reward", "mail_reward_desc"};
    servers().state<servers::Catalogue>().bonuses.push_back(bonus);
  };
  offer(PRODUCT_TYPE_SHOP_LIST, 101, -1);
  offer(PRODUCT_TYPE_IAP_LIST, 2, 1);
  enter();
  openWalletMall(WalletMallTab::GOLD);
  waitFor("@shop_gold_5000");
  pass(1);
  picture("wallet_gold_bonus");
  EXPECT_TRUE(sees("event2"));
  EXPECT_FALSE(sees("event3"));
  tap({"btn_purchase", "@shop_gold_5000"});
  tap("btn_ok");
  waitFor("purchase is complete");
  tap("OK");
  waitFor("@MISSION_BUY_PRODUCT_WITH_REWARD_TOAST_MSG");
  picture("wallet_bonus_told");
  pass(6);
  EXPECT_EQ(mails(), 2u);
  tap("tab01");
  pass(0.5);
  picture("wallet_diamond_bonus");
  EXPECT_TRUE(sees("event_limit_2"));
}

TEST_F(Shop, ABonusThatEndsBehindTheQuestionIsNotPaidFor) {
  PRODUCT_BONUS_INFO bonus{
      .seq = 50, .productType = Define::PRODUCT_TYPE::PRODUCT_TYPE_SHOP_LIST, .productID = 101};
  const int64_t end = servers().clock.now() + TimeManager::HOUR_SEC;
  bonus.limitCount = bonus.startDateTime = -1;
  bonus.endDateTime = end;
  bonus.bonusReward[0] = {ITEM_TYPE_VEY, 0, 700, "mail_reward", "mail_reward_desc"};
  servers().state<servers::Catalogue>().bonuses.push_back(bonus);
  enter();
  openWalletMall(WalletMallTab::GOLD);
  waitFor("@shop_gold_5000");
  pass(1);
  EXPECT_TRUE(sees("event1"));
  const int64_t diamonds = player().wallet.cash_value;
  tap({"btn_purchase", "@shop_gold_5000"});
  pass(0.5);
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  tap("btn_ok");
  pass(1);
  picture("wallet_bonus_over");
  EXPECT_EQ(player().wallet.cash_value, diamonds);
  EXPECT_TRUE(shows("@end_event_alert_desc"));
  EXPECT_FALSE(sees("event1"));
}

TEST_F(Shop, VipRisesOnceAndItsScreenTellsWhatIsToGo) {
  player().privilege.vip_exp = 0;
  start();
  earnVipPoints(1500);
  pass(1.8);
  picture("vip_rise");
  waitFor("yours from now on");
  pass(1);
  picture("vip_sheet");
  tap("btn_ok");
  earnVipPoints(1500);
  pass(1);
  EXPECT_EQ(popups(), 0);
  open(PopupType::VIP);
  picture("vip");
  EXPECT_TRUE(shows(text::of("vip_points_to_go", 500)));
  tap("arrow_btn_R");
  EXPECT_TRUE(shows("Benefits of VIP 4"));
  EXPECT_FALSE(sees("arrow_btn_R"));
  tap("VIP_card");
  waitUntil([&] { return popups() == 1; });
  tap("btn_change_profile");
  pass(1);
  tap("@vip_charge");
  waitFor("@iap_diamonds_270");
  pass(0.5);
  picture("wallet_vip_bonus");
  EXPECT_TRUE(sees("Vey_Bonus"));
}

TEST_F(Shop, ARisingGradeMayTurnItsCardIntoTheNext) {
  start();
  const struct {
    int32_t from, to;
    const char *name, *card;
  } rises[] = {{4, 9, "vip_card_1_2", "main/card_2"},
               {7, 8, "vip_card_2_3", "main/card_3"},
               {9, 10, "vip_card_3_4", "main/card_4"},
               {5, 6, "vip_number", "main/card_2"}};
  for (const auto& [from, to, name, card] : rises) {
    PopupManager::ShowPopupEx({.popupType = PopupType::VIP_LEVEL_UP, .arg = VipLevelUpArg{from, to}});
    pass(2.3);
    picture(name);
    EXPECT_EQ(textOf("main/number"), std::to_string(to));
    EXPECT_TRUE(sees(card));
    waitUntil([this] { return popups() == 0; });
  }
}

TEST_F(Shop, TheEndOfTheSelectDrawEndsTheVisit) {
  start();
  Saved<std::string>("Shop").set("seen");
  const int64_t end = TimeManager::ToUTCTime(tables().GetSelectGachaResetInfo()->endDate.view());
  servers().clock.set(end - 20);
  restart();
  go(SCENE_SHOP);
  waitFor(text::of("s_selectGacha_endtime"), 30);
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(Shop, ThePowderMallSellsOpensAndRestocks) {
  start();
  open(PopupType::POWDER_MALL);
  picture("powder_mall");
  const WALLET_INFO before = wallet();
  tap("slot_2/btn_view");
  back();
  tap("slot_3/btn_view");
  back();
  tap("slot_0/touch");
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::DICE_POPUP_INFO), nullptr);
  back();
  tap("slot_0/btn_buy");
  tap("btn_ok");
  EXPECT_TRUE(shows("@shop_sold_out"));
  EXPECT_LT(wallet().mystic_powder_value, before.mystic_powder_value);
  tap("slot_5/lock/btn_buy");
  tap("btn_ok");
  picture("powder_mall_bought");
  EXPECT_FALSE(sees("slot_5/lock"));
  tap("btn_refresh");
  tap("btn_ok");
  EXPECT_FALSE(shows("@shop_sold_out"));
  EXPECT_EQ(wallet().gold_value, before.gold_value - 5000 - 500);
}

TEST_F(Shop, ThePowderMallOffersTheDaysNewStock) {
  start();
  servers().clock.advance(TimeManager::DAY_SEC);
  restart();
  const int64_t due = holdings().userPowderMallInfo.limit_time;
  open(PopupType::POWDER_MALL);
  waitFor("@Item_List_Refresh");
  tap("OK");
  pass(1);
  EXPECT_GT(holdings().userPowderMallInfo.limit_time, due);
  EXPECT_EQ(popups(), 1);
}

TEST_F(Shop, FreeVeyIsCollectedUntilNoneIsLeft) {
  player().privilege.vip_exp = 0;
  start();
  open(PopupType::FREE_CHARGE);
  picture("free_vey");
  const int64_t before = wallet().vey_value;
  tap("btn_item");
  EXPECT_EQ(wallet().vey_value, before + 5'000'000);
  open(PopupType::FREE_CHARGE);
  picture("free_vey_none");
  EXPECT_FALSE(sees("btn_item"));
}

TEST_F(Shop, WhatWasChargedAfterAMatchIsTold) {
  start();
  open({.popupType = PopupType::FREE_CHARGE_VEY, .arg = int64_t{700}});
  EXPECT_TRUE(shows("700"));
}

TEST_F(Shop, FreeVeyIsSharedAsOftenAsTheDayAllows) {
  start();
  auto& settings = gameState<shop::FreeCharges>().advertisingInfo;
  constexpr int32_t toShare = 2;
  settings.aosFreeVeyADSetting = toShare;
  settings.freeVey_AD_Count = 1;
  open(PopupType::FREE_CHARGE);
  EXPECT_TRUE(shows("@Share_FreeVEY"));
  tap("btn_item");
  waitFor("@FreeVEY_Share");
  pass(1);
  picture("free_vey_shared");
  back();
  open(PopupType::FREE_CHARGE);
  EXPECT_FALSE(shows("@Share_FreeVEY"));
  EXPECT_TRUE(shows("@b1118"));
}

TEST_F(Shop, SkinsAndCardsCanBeLookedAtFirst) {
  start();
  util::ShowPopupCustomDecorate(Define::DECO_TYPE::CHARACTER_SKIN, 6);
  pass(3);
  picture("skin_preview");
  EXPECT_TRUE(sees("body"));
  back();
  open({.popupType = PopupType::SKILLCARD_DAYPASS_INFO,
        .arg = OfferedCardsArg{ITEM_TYPE_SKILLCARD_SUBSCRIPTION, {1, 2, -7, 3}}});
  picture("offered_cards");
  EXPECT_TRUE(shows("@popup_change_skill_list_desc"));
  EXPECT_TRUE(shows("@card_backstep")) << "the card after an unknown one";
  back();
  open({.popupType = PopupType::SKILLCARD_DAYPASS_INFO,
        .arg = OfferedCardsArg{ITEM_TYPE_DAY_PASS_SKILLCARD_TERM, {}, 1}});
  picture("offered_choice");
  EXPECT_TRUE(sees("card/SKILLCARD_LARGE_LIST_NEW"));
}

// No screen lists these products, so their row stands in the shop in place of its own.
TEST_F(Shop, AWalletMallRowBuys) {
  enter();
  engine::Object& screen = *DirectMoveManager::currentScreen();
  screen.find("Anchor/recommend/tabs")->setActive(false);
  screen.find("Anchor/recommend/Scroll View")->setActive(false);
  const auto place =
      engine::assets::instantiate("Prefab/SHOP_POPUP_SKILLCARD_INFO", screen.find("Anchor").get());
  Rows<ITEM_walletmall_list> rows{&place->add<UIRootEx>(), "ScrollView", "Prefab/WALLETMALL_LIST"};
  rows.set(allMall().GetMallInfoList(MALL_TYPE_WALLET, 0));
  tap("btn_purchase");
  picture("wallet_row");
  tap("btn_ok");
  waitFor("purchase is complete");
  EXPECT_EQ(mails(), 1u);
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
  place->destroyNow();
}

TEST_F(ShopInKorean, ItsScreenAndPopupsOpen) {
  enter();
  picture("shop_kr");
  for (const PopupType::Type popup : {PopupType::WALLET_MALL, PopupType::POWDER_MALL, PopupType::VIP,
                                      PopupType::FREE_CHARGE, PopupType::SHOP_BUY}) {
    open(popup);
    picture("shop_kr_" + std::to_string(popup));
    back();
  }
  EXPECT_EQ(popups(), 0);
}

}  // namespace
