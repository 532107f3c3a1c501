#include "net/messages/offers.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/web_data_manager.h"
#include "collection/characters/character_screen.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/billing/billing_controller.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/billing/test_store.h"
#include "commerce/offers/newbie_offers.h"
#include "commerce/offers/popup_store_helper.h"
#include "commerce/offers/smart_popup_store.h"
#include "commerce/packages/banner_offers.h"
#include "commerce/packages/timed_offers.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/owned/character.h"
#include "items/owned/inventory.h"
#include "items/owned/popup_stores.h"
#include "net/messages/adverts.h"
#include "servers/malls.h"
#include "servers/offers.h"
#include "servers/stamps.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "testing/shown_popups.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Ctrl = SmartPopupStoreCtrl;
using enum Define::ITEM_TYPE::Type;

class Offers : public PlatformUser {
 protected:
  Offers() { startsByItself = false; }
  void SetUp() override {
    Playing::SetUp();
    told().viewTime = 0;
    start();
    pass(0.5);
  }
  USER_SMART_POPUPSTORE_INFO& told() { return player().state<servers::Offers>().smart; }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  const USER_ITEM_GOODS& goodsOfGrade(int32_t grade) {
    for (const auto& one : inventory()._lstGoods)
      if (one->_grade() == grade && one->_equipFlag() == Define::GOODS_EQUIP_FLAG::EQUIP && !one->IsMaxExp())
        return one->_userItemGoods;
    throw std::logic_error("no such goods");
  }
  void buy() {
    tap("Button_Buy");
    tap("2_Button/buy");
    tap("@stand_in_store_buy");
  }

  static const Ctrl::Package* packageOf(Ctrl::EState state, int32_t type) {
    return data::firstWhere(tables().SmartPopupStorePackageInfos,
                            [&](const auto& row) { return row.group == state && row.type == type; });
  }
  static const USER_ITEM_CHARACTER& worn() { return global().EquipInfo.character; }
  static CharacterOfferArg growth() {
    return {Ctrl::Enchant, packageOf(Ctrl::Enchant, ITEM_TYPE_CHARACTER), worn()};
  }
  static CharacterOfferArg welcome() {
    USER_ITEM_CHARACTER drawn = worn();
    drawn.grade = 1;
    drawn.exp = 0;
    return {Ctrl::Get, &tables().SmartPopupStorePackageInfosNewbie[drawn.grade], drawn};
  }
  static CharacterOfferArg evolution() {
    return {Ctrl::GradeUp, packageOf(Ctrl::GradeUp, ITEM_TYPE_CHARACTER), worn(),
            tables().GetCharacterEvolveItem(worn().iteminfo_char_ID, worn().grade)};
  }
};

TEST_F(Offers, AnUpgradeBringsAnOfferThatRunsOut) {
  for (const char* tab : {"Equip", "Enchant"}) Saved<std::string>(std::string("Character") + tab).set("seen");
  go(SCENE_CHARACTER);
  tap("btn_tab_enchant");
  const auto& list = *DirectMoveManager::currentScreen()->get<GUIcharacter>()->list;
  auto& grid = *list.object().find("ScrollView/ScrollView/Grid")->get<UIGridReuse>();
  tap(engine::Ref<engine::Object>(grid.GetItemByIndex<UIGridReuseItem>(0)->object()));
  tap("btn_character_auto_select");
  tap("btn_enchant_feed_select");
  tap("btn_enchant_confirm");
  waitFor("@SmartStore_Char_Enchant_Title");
  pass(1);
  picture("offer_character");
  EXPECT_TRUE(shows("00:09:5"));
  EXPECT_EQ(servers().heard<P_CG_USER_DISABLE_SMART_POPUPSTORE>().size(), 1u);
  pass(600);
  EXPECT_FALSE(shows("@SmartStore_Char_Enchant_Title"));
  smartPopupStore().OnEnchantGoods(goodsOfGrade(2));
  pass(2);
  EXPECT_TRUE(shows("@SmartStore_Goods_Enchant_Title")) << "the pause is over";
  back();
  tap("btn_ok");
  smartPopupStore().OnEnchantGoods(goodsOfGrade(2));
  pass(2);
  EXPECT_EQ(popups(), 0) << "one was just seen";
}

TEST_F(Offers, ATapThatWasForTheScreenDeclinesNone) {
  smartPopupStore().OnEnchantGoods(goodsOfGrade(2));
  waitFor("@SmartStore_Goods_Enchant_Title");
  pass(0.1);
  tapWithoutWaiting(*this, sight::middleOf(the("btn_close")));
  pass(1);
  EXPECT_EQ(popups(), 1) << "nobody is asked whether to close it";
}

TEST_F(Offers, OneIsBoughtAndGrantedOnce) {
  const size_t before = mails();
  smartPopupStore().OnEnchantGoods(goodsOfGrade(2));
  waitFor("@SmartStore_Goods_Enchant_Title");
  pass(1);
  picture("offer_goods");
  tap("btn_close");
  tap("btn_cancel");
  EXPECT_TRUE(shows("@SmartStore_Goods_Enchant_Title"));
  tap("Button_Buy");
  pass(1);
  picture("offer_contents");
  tap("2_Button/buy");
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(told().buyCount, 1);
  const size_t after = mails();
  EXPECT_GT(after, before);
  restart();
  pass(1);
  EXPECT_EQ(mails(), after);
}

TEST_F(Offers, OneStaysWhileSomethingElseIsGranted) {
  smartPopupStore().OnEnchantGoods(goodsOfGrade(2));
  waitFor("@SmartStore_Goods_Enchant_Title");
  pass(1);
  tap("Button_Buy");
  pass(1);
  TesslyBillingController::instance().BuyItem({"pavlek.diamonds.50", 0, "50 diamonds"});
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("OK");
  pass(1);
  EXPECT_TRUE(canTap("2_Button/buy"));
  tap("2_Button/cancel");
  EXPECT_TRUE(shows("@SmartStore_Goods_Enchant_Title"));
}

TEST_F(Offers, DiceCardsAndCharactersHaveTheirOffers) {
  auto dice = *inventory()._diceList.begin()->second;
  for (const auto& [seq, one] : inventory()._diceList)
    if (one->enchant_value < dice.enchant_value) dice = *one;
  const auto show = [&](const char* name, PopupType::Type type, std::any arg, const char* title,
                        const auto& item, const char* says, const char* contents) {
    PopupManager::ShowPopupEx({.popupType = type, .arg = std::move(arg)});
    pass(1);
    picture(name);
    EXPECT_TRUE(shows(title));
    EXPECT_TRUE(shows(text::of(item.view())));
    EXPECT_TRUE(shows(says)) << "what the picture shows";
    EXPECT_TRUE(shows(contents)) << "before the price is tapped";
    tap("Button_Buy");
    pass(0.5);
    picture(name + std::string("_contents"));
    tap("2_Button/cancel");
    back();
    tap("btn_ok");
    EXPECT_EQ(popups(), 0) << name;
  };
  const char* possible = "What yours can become";
  const ITEM_DICE* kind = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  show("offer_dice", PopupType::SMART_STORE_NEW_DICE,
       DiceOfferArg{packageOf(Ctrl::GradeUp, ITEM_TYPE_DICE), kind, int32_t(dice.enchant_value)},
       "Dust for the next star", kind->nameIndex, possible, "Gold 30,000");
  const auto card = *inventory()._skillCardList.begin();
  show("offer_card", PopupType::SMART_STORE_NEW_SKILLCARD,
       SkillCardOfferArg{Ctrl::Enchant, packageOf(Ctrl::Enchant, ITEM_TYPE_SKILLCARD), card->UserItemSkill()},
       "Stronger cards", card->skillCardInfo()->nameStrID, "You have this one", "Skill Card Ticket x2");
  const auto& name = tables().GetItemInfo<ITEM_CHARACTER>(worn().iteminfo_char_ID)->nameIndex;
  show("offer_character", PopupType::SMART_STORE_NEW_CHARACTER, growth(), "Grow faster", name, possible,
       "Character Ticket x2");
  show("offer_evolution", PopupType::SMART_STORE_NEW_CHARACTER, evolution(), "One step to the next grade",
       name, possible, "Evolution Stone x1");
}

TEST_F(Offers, ANewCharactersOfferShowsItWithItsOwnStars) {
  const CharacterOfferArg offer = welcome();
  const USER_ITEM_CHARACTER& drawn = offer.userItemCharacter;
  open({.popupType = PopupType::SMART_STORE_NEW_CHARACTER, .arg = offer});
  pass(1);
  picture("offer_newbie");
  const auto stats = Character::stats(tables().GetCharacterAbilityList(drawn.iteminfo_char_ID, drawn.grade),
                                      drawn.grade, 1, nullptr);
  EXPECT_TRUE(shows(std::to_string(stats.at(0).value)));
}

TEST_F(Offers, GoodsOnTrialCanBeKept) {
  smartPopupStore().ShowTrialGoods(100, false);
  pass(1);
  picture("offer_trial");
  EXPECT_TRUE(shows("Gold Bell x1") && shows("Gold 10,000"));
  EXPECT_EQ(servers().heard<P_CG_USER_ENABLE_POPUPSTORE>().size(), 1u);
  tap("Button_Buy");
  tap("btn_ok");
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("btn_ok");
  pass(1);
  EXPECT_TRUE(player().state<servers::Offers>().open.empty());
}

TEST_F(Offers, OnlySomeMomentsHaveOne) {
  Ctrl& store = smartPopupStore();
  const int64_t now = ::now();
  const auto& config = *tables().SmartPopupStoreConfigInfo;
  struct {
    std::optional<USER_SMART_POPUPSTORE_INFO> info;
    bool isOpen;
  } const cases[] = {{{}, false},
                     {{{now - config.normalCoolTime, 0}}, true},
                     {{{now - config.normalCoolTime + 1, 0}}, false},
                     {{{0, config.maxBuyCount}}, false}};
  for (const auto& [info, isOpen] : cases) {
    store.userSmartPopupStoreInfo = info;
    EXPECT_EQ(store.CanShow(), isOpen);
  }
}

TEST_F(Offers, SomeItemsHaveNoneAndNewcomersHaveTheirOwn) {
  const Ctrl& store = smartPopupStore();
  constexpr int32_t banned = 2, usual = 3;
  EXPECT_FALSE(store.GetPackage(Ctrl::Enchant, ITEM_TYPE_CHARACTER, banned, 1));
  EXPECT_TRUE(store.GetPackage(Ctrl::Enchant, ITEM_TYPE_CHARACTER, usual, 1));
  global().ownRecords().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_1WEEK, now() + 1000};
  const auto isForNewcomers = [&](Ctrl::EState state) {
    const auto* package = store.GetPackage(state, ITEM_TYPE_CHARACTER, usual, 1);
    return data::firstWhere(tables().SmartPopupStorePackageInfosNewbie,
                            [=](const auto& row) { return &row == package; }) != nullptr;
  };
  EXPECT_FALSE(isForNewcomers(Ctrl::Enchant));
  EXPECT_TRUE(isForNewcomers(Ctrl::GradeUp));
}

// --- pop-up stores

TEST_F(Offers, AGuideSellsForDiamonds) {
  IapPopupStoreHelper::ShowPopupStoreGuide(1, false, false);
  pass(1);
  picture("store_guide");
  const int64_t before = player().wallet.cash_value;
  tap("btn_info");
  pass(0.5);
  back();
  tap("btn_purchase");
  tap("btn_ok");
  waitFor("Your purchase is complete");
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(player().wallet.cash_value, before - 100);
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
}

TEST_F(Offers, AStoreWhoseGuideCannotOpenWaitsForTheLobby) {
  P_GC_USER_POPUPSTORE notice;
  notice.popupstoreID = 1;
  player().send(notice);
  pass(1);  // sent by hand, because the server sends it only in the lobby
  EXPECT_EQ(pendingOffer()._popupStoreID, 1) << "the server has chosen it";

  const auto* ours = data::firstWhere(
      tables()._popupStoreDataList, [](const POPUP_STORE_INFO& row) { return row.clientConditionType > 0; });
  ASSERT_TRUE(ours);
  IapPopupStoreHelper::ShowPopupStoreGuide(1, false, false);
  pass(1);
  notice.popupstoreID = ours->id;
  player().send(notice);
  pass(1);
  EXPECT_EQ(pendingOffer()._popupStoreID, ours->id) << "another was in its way";
  EXPECT_THAT(IapPopupStoreHelper::GetPopupStoreShownIndex(), testing::IsEmpty());
}

TEST_F(Offers, AShownStoreIsNotedOnce) {
  IapPopupStoreHelper::SavePopupstoreShownIndex(7);
  IapPopupStoreHelper::SavePopupstoreShownIndex(7);
  EXPECT_EQ(IapPopupStoreHelper::GetPopupStoreShownIndex(), std::vector{7});
}

TEST_F(Offers, AGuideStaysWhileItsOwnPackageIsNotGranted) {
  IapPopupStoreHelper::ShowPopupStoreGuide(2, false, false);
  pass(1);
  servers().replace("/billing/GiveMeInAppItem", [](const servers::WebRequest&) {
    return servers::json({{"result", -1}, {"tesslyErrorCode", -112}, {"isNoShowErrorLog", true}});
  });
  tap("btn_purchase_iap");
  tap("btn_ok");
  tap("@stand_in_store_buy");
  waitFor("TE:-112");
  tap("OK");
  pass(1);
  EXPECT_TRUE(canTap("btn_purchase_iap")) << "the grant was refused";
  servers().restore();
  TesslyBillingController::instance().BuyItem({"pavlek.diamonds.50", 0, "50 diamonds"});
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("OK");
  pass(1);
  EXPECT_TRUE(canTap("btn_purchase_iap")) << "something else was bought";
  EXPECT_TRUE(servers().heard<P_CG_USER_DISABLE_POPUPSTORE>().empty());
}

TEST_F(Offers, AChosenStoreStaysAwayForADayOnceItWasSeen) {
  ASSERT_TRUE(IapPopupStoreHelper::ShowPopupStoreByStoreID(1));
  pass(1);
  picture("popup_store");
  tap("btn_close_bottom");
  pass(0.5);
  EXPECT_NEAR(IapPopupStoreHelper::closedUntil.of(1).get(), double(now() + TimeManager::DAY_SEC), 2);
  ASSERT_TRUE(IapPopupStoreHelper::ShowPopupStoreByStoreID(1));
  pass(0.5);
  tap("btn_purchase");
  tap("btn_cancel");
  pass(0.5);
  EXPECT_EQ(popups(), 1);
}

TEST_F(Offers, UrgentOnesFollowOneAnother) {
  URGENCY_POPUP_STORE offer;
  offer.id = 1;
  offer.EndDate = now() + 100;
  offer.bannerID = -1;
  offer.priceTier = 3;
  offer.beforePriceTier = 5;
  offer.rewardList.resize(2);
  offer.rewardList[0].reward_ItemType = ITEM_TYPE_GOLD;
  offer.rewardList[0].reward_iteminfo_value = 50000;
  offer.rewardList[1].reward_ItemType = ITEM_TYPE_CASH_P;
  offer.rewardList[1].reward_iteminfo_value = 30;
  std::vector offers{offer, offer};
  offers[1].EndDate = 0;
  PopupManager::ShowPopupEx({.popupType = PopupType::URGENCY_POPUP_STORE, .arg = offers});
  pass(1);
  picture("urgent_offer");
  TesslyBillingController::instance().BuyItem({"pavlek.diamonds.50", 0, "50 diamonds"});
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("OK");
  pass(1);
  EXPECT_EQ(popups(), 1) << "something else was bought";
  tap("btn_purchase_iap");
  pass(100);
  tap("btn_ok");
  EXPECT_TRUE(shows("@spot_sell_endtime_expire"));
  EXPECT_EQ(popups(), 1) << "it ended behind its question";
  tap("btn_purchase_iap");
  EXPECT_EQ(popups(), 1) << "it can't be bought any more";
  pass(4);
  shownPopups().back()->get<POPUP_Base>()->OnButton_btn_back_board();
  EXPECT_TRUE(shows("@offer_urgent")) << "the lobby can be tapped before the next one comes";
  EXPECT_FALSE(sees("@spot_sell_endtime_expire"));
  pass(1);
  EXPECT_EQ(popups(), 1);
  back();
  pass(1);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Offers, UrgentOnesAreSoldOnceAndLeaveTheLobby) {
  servers().state<servers::OfferPause>().isOver = true;
  restart();
  waitFor("Gold 300,000");
  pass(1);
  picture("urgent_offer_at_start");
  const size_t before = mails();
  tap("btn_purchase_iap");
  tap("btn_ok");
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(sees("btn_urgency_popup_store"));
  EXPECT_EQ(mails(), before + 1);
  restart();
  pass(3);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Offers, NewcomersHaveOneOfTheirOwnForThreeDays) {
  servers().state<servers::OfferPause>().isOver = true;
  const int64_t begun = servers().clock.now() - TimeManager::DAY_SEC;
  player().state<servers::DailyStamps>().kind = {Define::USER_STAMP_TYPE::NEWBIE_1WEEK,
                                                 begun + 7 * TimeManager::DAY_SEC};
  restart();
  waitFor("@offer_urgent");
  EXPECT_EQ(util::newbieOfferEnd(), begun + 3 * TimeManager::DAY_SEC);
  EXPECT_EQ(GetUrgencyNewbiePopupStoreList().at(0).EndDate, util::newbieOfferEnd()) << "and not at midnight";
  while (popups() > 0) {
    back();
    pass(1);
  }
  go(SCENE_CHARACTER);
  go(SCENE_LOBBY);
  pass(1);
  picture("urgent_offer_newcomer");
  EXPECT_FALSE(sees("btn_urgency_popup_store"));
  tap("btn_urgency_popup_store_newbie");
  waitFor("Gold 50,000");
  tap("btn_purchase_iap");
  tap("btn_ok");
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(sees("btn_urgency_popup_store_newbie"));
  EXPECT_TRUE(sees("btn_urgency_popup_store")) << "the others follow";
}

TEST_F(Offers, AListedOneShowsItsCardOrAllThatItBrings) {
  IapPopupStoreHelper::ShowPopupStoreSmart(1001, false);
  pass(1);
  picture("smart_offer_card");
  EXPECT_TRUE(sees("pivot_skill_card/SKILLCARD_LARGE_LIST_NEW"));
  back();
  IapPopupStoreHelper::ShowPopupStoreSmart(1002, false);
  pass(1);
  picture("smart_offer_list");
  EXPECT_TRUE(shows("@card_backstep") && shows("50,000"));
  const size_t before = mails();
  tap("btn_purchase_iap");
  tap("btn_ok");
  tap("@stand_in_store_buy");
  waitFor("@BILLING_SUCCESS");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_GT(mails(), before);
}

struct OffersInKorean : Offers {
  OffersInKorean() { language = "kr"; }
};

TEST_F(OffersInKorean, FitTheirFrames) {
  IapPopupStoreHelper::ShowPopupStoreGuide(1, false, false);
  pass(1);
  picture("store_guide_korean");
  back();
  IapPopupStoreHelper::ShowPopupStoreSmart(1002, false);
  pass(1);
  picture("smart_offer_korean");
  back();
  IapPopupStoreHelper::ShowPopupStoreByStoreID(2);
  pass(1);
  picture("popup_store_korean");
  back();
  smartPopupStore().OnEnchantGoods(goodsOfGrade(2));
  pass(2);
  picture("offer_goods_korean");
  tap("Button_Buy");
  pass(1);
  picture("offer_contents_korean");
  back();
  open({.popupType = PopupType::SMART_STORE_NEW_CHARACTER, .arg = growth()});
  pass(1);
  picture("offer_character_korean");
  open({.popupType = PopupType::SMART_STORE_NEW_CHARACTER, .arg = welcome()});
  pass(1);
  picture("offer_newbie_korean");
  open({.popupType = PopupType::SMART_STORE_NEW_CHARACTER, .arg = evolution()});
  pass(1);
  picture("offer_evolution_korean");
  back();
  picture("offer_left_korean");
}

// --- chosen by the client

struct Beginner : Offers {
  void SetUp() override {
    Playing::SetUp();
    player().userInfo.exp = tables().UserLevelToExp(5);
    start();
    waitFor("@package_start");
    back();
    pass(0.5);
  }
};

TEST_F(Beginner, MeetsAnotherStoreWhileTheFirstStaysAway) {
  using enum IAP_POPUP_STORE_APPEAR_CONDITION::Type;
  go(SCENE_CHARACTER);
  go(SCENE_LOBBY);
  waitFor("@package_start_2");
  pass(0.5);
  picture("popup_store_next");
  back();
  EXPECT_EQ(IapPopupStoreHelper::GetStoreInfoID(ENTER_SCENE), -1) << "both were seen";
  IapPopupStoreHelper::closedUntil.of(1).set(0);
  EXPECT_EQ(IapPopupStoreHelper::GetStoreInfoID(ENTER_SCENE), 1);
  EXPECT_EQ(IapPopupStoreHelper::GetStoreInfoID(POPUP_START_ITEM), -1);
  billingState()._last_billing_date = now();
  EXPECT_EQ(IapPopupStoreHelper::GetStoreInfoID(ENTER_SCENE), -1) << "something was just bought";
}

TEST_F(Beginner, SwitchesAStoreOnOnceByEnteringTheShop) {
  go(SCENE_SHOP);
  waitFor("@package_start");
  pass(1);
  picture("store_guide_paid");
  back();
  pass(0.5);
  EXPECT_EQ(IapPopupStoreHelper::GetPopupStoreShownIndex(), std::vector{2});
  go(SCENE_LOBBY);
  pass(1);
  back();
  go(SCENE_SHOP);
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_USER_ENABLE_POPUPSTORE>().size(), 1u);
}

TEST_F(Beginner, IsOfferedStartItemsWhereTheyRanOut) {
  const auto show = [] { return IapPopupStoreHelper::ShowPopup(IapPopupStoreHelper::SHOW_POPUP); };
  int64_t seq = 900'000;
  for (const auto& needed : global().curUserVipInfo->instanceItem)
    inventory().AddOrUpdateOtherItem({++seq, ITEM_TYPE_INSTANCE, needed.iteminfoID_instance, 1});
  EXPECT_FALSE(show());
  for (; seq > 900'000; --seq) inventory().RemoveOtherItem(seq);
  EXPECT_TRUE(show());
  waitFor("@offer_contents");
  EXPECT_FALSE(show()) << "each is switched on once";
}

struct NewcomersOffers : Offers {
  NewcomersOffers() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersOffers, BringTheStoneForACharacterThatHasAllItsExperience) {
  constexpr int32_t rabbit = 3;
  const int32_t stone = tables().GetCharacterEvolveItem(rabbit, 0);
  player().state<servers::Belongings>().characters.push_back({.seq = player().nextSeq(),
                                                              .iteminfo_char_ID = rabbit,
                                                              .grade = 0,
                                                              .exp = Character::MaxExp(rabbit, 0)});
  smartPopupStore().OnEnchantCharacter(player().state<servers::Belongings>().characters.back());
  waitFor("Evolution Stone x1");
  buy();
  waitFor("@BILLING_SUCCESS");
  tap("btn_ok");
  EXPECT_EQ(std::ranges::count(player().state<servers::Mailbox>().mails, stone, &USER_MAIL_INFO::iteminfo_ID),
            1);
}

struct FirstDay : Playing {
  FirstDay() {
    account = servers::AccountKind::newPlayer;
    startsByItself = false;
  }
};

TEST_F(FirstDay, BringsNoOffers) {
  servers().state<servers::OfferPause>().isOver = true;
  start();
  const auto isSpotOfferCounted = [this] {
    const size_t before = servers().heard<P_CG_AD_MISSION_VIEW>().size();
    spotAds().CheckSpotAds(SpotAdsCtrl::CHAR_ENCHANT, 1);
    pass(0.5);
    return servers().heard<P_CG_AD_MISSION_VIEW>().size() > before;
  };
  waitUntil([] { return smartPopupStore().userSmartPopupStoreInfo.has_value(); });
  EXPECT_FALSE(smartPopupStore().CanShow() || isSpotOfferCounted());
  TimeManager::AddTestAddTime(TimeManager::DAY_SEC);
  EXPECT_TRUE(smartPopupStore().CanShow() && isSpotOfferCounted());
}

// A step with characters, for the players that `types` names.
void offerStep(const char* types, int64_t end) {
  ESCALATION_MALL_INFO step;
  step.mallType = Define::MALL_TYPE::MALL_TYPE_BANNER;
  step.displayOrder = 10001;
  step.productID = -1;
  step.startDate = now() - 10;
  step.endDate = end;
  step.buyLimit = 1;
  step.isUse = true;
  step.UserStoreType = types;
  WebDataManager::instance()._mapEscalationMallInfo = {{step.group, {step}}};
}

TEST_F(Offers, TheLongestOfferForNewcomersIsChosen) {
  const int64_t now = ::now();
  const auto sell = [&](int64_t seq, int32_t order, int64_t end) {
    allMall().AddMallItem({.seq = seq,
                           .mallType = Define::MALL_TYPE::MALL_TYPE_BANNER,
                           .mallIndex = 0,
                           .displayOrder = order,
                           .productID = -int32_t(seq),
                           .startDate = now - 10,
                           .endDate = end,
                           .userType = -1});
  };
  allMall().MallClear();
  EXPECT_FALSE(util::GetNewbieMallFirstData());
  sell(901, 9999, now + 900);
  sell(902, 30000, now + 900);
  EXPECT_FALSE(util::GetNewbieMallFirstData());
  sell(903, 10003, now + 100);
  sell(904, 10007, now + 100);
  sell(905, 20001, now + 50);
  EXPECT_EQ(util::GetNewbieMallFirstData()->seq, 904);
  sell(906, 20002, now + 200);
  EXPECT_EQ(util::GetNewbieMallFirstData()->seq, 906);

  offerStep("-1", now + 100);
  EXPECT_EQ(util::newbieOffer().category, BannerOffer::Dice);
  offerStep("-1", now + 300);
  EXPECT_EQ(util::newbieOffer().category, BannerOffer::Character);
  EXPECT_EQ(util::newbieOffer().endDate, now + 300);
}

TEST_F(Offers, OffersInStepsAreForThePlayersThatTheyName) {
  global().ownRecords().userStampInfo.type = Define::USER_STAMP_TYPE::NORMAL;
  for (const auto& [types, isFeatured] :
       {std::pair("11;1;", false), {"", false}, {"11;0", true}, {"-1", true}}) {
    offerStep(types, now() + 100);
    EXPECT_EQ(util::GetNewbieESMallFirstData() != nullptr, isFeatured) << types;
  }
}

}  // namespace
