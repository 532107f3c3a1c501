#include "lobby/start_up/popup_chain.h"

#include "app/content_records.h"
#include "app/holdings.h"
#include "app/ladder_users.h"
#include "app/lobby_state.h"
#include "app/remembered.h"
#include "app/tessly_notice.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/billing/billing_requests.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/last_match.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "lobby/start_up/test_visits.h"
#include "match/core/friend_suggestion.h"
#include "missions/tenten/tenten.h"
#include "net/messages/lobby_events.h"
#include "net/messages/matching.h"
#include "net/messages/owned_items.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/json.h"
#include "servers/match_events.h"
#include "servers/stamps.h"
#include "session/ads_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::Player;

struct StartUpSteps : LobbyVisits {};

TEST_F(StartUpSteps, PopupsComeOneAtATimeInTheirOrder) {
  start();
  waitForStart();
  global().ownRecords().privilegeInfo.app_review = false;
  holdings().levelUp = 31;  // has no bonus to wait for
  tell(P_GC_CONTINUOUS_LOSE_REWARD());
  visitAgain();
  waitFor("@level_up_title");
  back();
  waitFor("@losing_streak_title");
  pass(2);
  EXPECT_EQ(popups(), 1);
  picture("losing_streak");
  tap("btn_reward");
  waitFor("@review_title");
  EXPECT_EQ(popups(), 1);
  back();
  visitAgain();
  EXPECT_EQ(popups(), 0);
}

TEST_F(StartUpSteps, APopupEndsAnAutoMatchAndNoneLeadsOnToTheChannels) {
  start();
  waitForStart();
  tell(P_GC_CONTINUOUS_LOSE_REWARD());
  global().SetAutoMatch(true);
  visitAgain();
  tap("btn_reward");
  pass(1);
  EXPECT_FALSE(global().IsAutoMatch());
  EXPECT_EQ(scene(), SCENE_LOBBY);

  // With an automatic match the step for the last game is left out.
  global().ownRecords().gameRecordInfo.lastType = endedWithoutThePlayer;
  global().SetAutoMatch(true);
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([&] { return scene() == SCENE_CHANNEL; });
  EXPECT_EQ(asked<P_CG_CLEAR_LAST_GAME_RECORD>(), 0u);
  global().SetAutoMatch(false);
}

TEST_F(StartUpSteps, WhatAMatchBringsEndsNoAutoMatch) {
  start();
  waitForStart();
  for (int win = 0; win < 2; ++win) servers::countForEvents(player(), tables()._customEventInfo->mapID, true);
  gameState<FriendSuggestion>()._requestFriends = {servers().person(70).userInfo, 0};
  ladderUsers()._endBatchPlayGrade = 3;
  ladderUsers()._isChangeLadderGrade = true;
  pass(0.5);
  global().SetAutoMatch(true);
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([&] { return scene() == SCENE_CHANNEL; });
  EXPECT_TRUE(global().IsAutoMatch());
  EXPECT_TRUE(tenTen().tentenRewardReceived && lobbyState().needDropRewardPopup) << "still to be shown";
  EXPECT_TRUE(ladderUsers()._isChangeLadderGrade) << "so is this";
  global().SetAutoMatch(false);
}

// Each ranked match counts towards the spot offers. Most reach none.
TEST_F(StartUpSteps, AMatchThatOnlyCountsForAnOfferEndsNoAutoMatch) {
  start();
  waitForStart();
  lobbyState()._dicCheckIngameSpotAds = {{SpotAdsCtrl::PLAY_INGAME, 1}};
  global().SetAutoMatch(true);
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([&] { return scene() == SCENE_CHANNEL; });
  EXPECT_TRUE(global().IsAutoMatch());
  EXPECT_TRUE(lobbyState()._dicCheckIngameSpotAds.empty());
  global().SetAutoMatch(false);
}

TEST_F(StartUpSteps, AMessageWaitsUntilAnAutoMatchIsOver) {
  start();
  waitForStart();
  global().SetAutoMatch(true);
  tellNews({.message = "Hello!"});
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([&] { return scene() == SCENE_CHANNEL; });
  EXPECT_TRUE(global().IsAutoMatch());
  global().SetAutoMatch(false);
  waitFor("Hello!");
}

// Nobody may be there to close its message.
TEST_F(StartUpSteps, AServiceThatRefusesHoldsUpNoAutoMatch) {
  start();
  waitForStart();
  servers().replace("/friend/GetSurvey", [](const auto&) { return servers::failure(1); });
  servers().replace("/middleware/war/get_war_info",
                    [](const auto&) { return servers::WebReply{.status = 500}; });
  global().SetAutoMatch(true);
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([&] { return scene() == SCENE_CHANNEL; });
  EXPECT_TRUE(global().IsAutoMatch());
  global().SetAutoMatch(false);
}

TEST_F(StartUpSteps, WhoGoesElsewhereBetweenAutoMatchesHasEndedThem) {
  start();
  waitForStart();
  global().currentScene = SCENE_GAME;
  global().SetAutoMatch(true);
  go(SCENE_DICE);
  go(SCENE_LOBBY);
  waitForStart(2);
  pass(2);
  EXPECT_FALSE(global().IsAutoMatch());
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

struct GuidedNewcomer : StartUpSteps {
  GuidedNewcomer() { account = servers::AccountKind::newPlayer; }
};

TEST_F(GuidedNewcomer, LessonsThatWereHeardEndNoAutoMatch) {
  start();
  waitForStart();
  global().SetAutoMatch(true);
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([&] { return scene() == SCENE_CHANNEL; });
  EXPECT_TRUE(global().IsAutoMatch());
  global().SetAutoMatch(false);
}

// Each match brings a new lobby, which knows nothing of what the last one showed.
TEST_F(StartUpSteps, ATrialThatWasToldOfHoldsUpNoLaterAutoMatch) {
  servers::makeMember(player());
  start();
  waitForStart();
  startUpNotes()._trialInfo = {true, 3};
  global().SetAutoMatch(true);
  global().currentScene = SCENE_GAME;
  global().ChangeScene(SCENE_LOBBY);
  waitUntil([&] { return scene() == SCENE_CHANNEL; }, 40);
  EXPECT_TRUE(global().IsAutoMatch());
  global().SetAutoMatch(false);
}

TEST_F(StartUpSteps, GoodsWhoseTrialHasEndedComeOffWithTheSlotBehind) {
  servers().replace([](Player& player, const P_CG_EQUIP_USER_GOODS& request) {
    P_GC_EQUIP_USER_ITEM_GOODS reply;
    reply.userItemSeq = request.userItemSeq;
    player.send(reply);
  });
  start();
  waitForStart();
  auto& worn = global().ownRecords().EquipInfo.goodsList.goodsList;
  const int64_t kept = worn[0].seq;
  worn[5] = worn[3];
  worn[3] = {};
  USER_ITEM_GOODS lent = worn[1];
  lent.trialtime = 0;
  lent.trial_IteminfoID = 3;
  inventory().UpdateGoods(lent);
  visitAgain();
  EXPECT_EQ(worn[0].seq, kept);
  EXPECT_EQ(worn[1].seq, 0);
  EXPECT_EQ(worn[5].seq, 0);
  worn[1] = lent;
  servers().delay<P_CG_EQUIP_USER_GOODS>(servers::Servers::forever);
  visitAgain();
  pass(40);
  EXPECT_TRUE(player().isOnline()) << "their service hangs";
}

TEST_F(StartUpSteps, AShortcutIntoTheLobbyTakesThePlaceOfThePopups) {
  start();
  waitForStart();
  tell(P_GC_CONTINUOUS_LOSE_REWARD());
  global().currentScene = SCENE_SHOP;
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::LOBBY_ADVERTISING_POPUP);
  waitForStart(2);
  pass(1);
  EXPECT_FALSE(DirectMoveManager::Instance().HasWork());
  EXPECT_FALSE(shows("@losing_streak_title"));
}

TEST_F(StartUpSteps, OffersOpenInTheirOrderAndEachOnce) {
  start();
  waitForStart();
  AdsManager::Initialize();
  waitUntil(AdsManager::IsLoaded);
  engine::settings::setInt("9021_BANNER_MALL_POPUP", 0);
  URGENCY_POPUP_STORE urgent;
  urgent.id = 1;
  urgent.EndDate = now() + 600;
  billingState()._lstUrgencyPopupStore = {urgent};
  lobbyState()._dicCheckIngameSpotAds = {{SpotAdsCtrl::CHAR_ENCHANT, 3}};
  visitAgain();
  std::vector<PopupType::Type> opened;
  for (int i = 0; i < 5 && popups() > 0; ++i) {
    for (const PopupType::Type type :
         {PopupType::BANNER_MALL, PopupType::URGENCY_POPUP_STORE, PopupType::SPOT_POPUP})
      if (PopupManager::GetPopupRoot(type)) opened.push_back(type);
    picture("start_up_offer_" + std::to_string(opened.size()));
    GUIManager::Instance()->DestroyAllPopup();
    pass(1);
  }
  EXPECT_EQ(opened, (std::vector<PopupType::Type>{PopupType::BANNER_MALL, PopupType::URGENCY_POPUP_STORE,
                                                  PopupType::SPOT_POPUP}));
  EXPECT_TRUE(lobbyState()._dicCheckIngameSpotAds.empty());
  global().ownRecords().gameRecordInfo.recovery_able_vey = -1;  // some servers' way to say none
  visitAgain();
  EXPECT_EQ(popups(), 0);
}

TEST_F(StartUpSteps, NoNewsHoldsUpThePopupsBehindIt) {
  start();
  waitForStart();
  lobbyState()._comebackUserEquipSetting = 1;
  gameState<LackProperty>()._lackPropertyPreviousSequence = LackProperty::VEY_RECOVERY;
  P_GC_CUSTOM_EVENT_REWARD tenWins;
  tenWins.customEventInfo.eventEndTime = now() + 60;
  P_GC_DROP_REWARD dropped;
  dropped.dropreward_accrue_value = 3;
  tell(tenWins);
  tell(dropped);
  global().ownRecords().gameRecordInfo.recovery_able_vey = holdings().ChargedVey = 500;
  global().ownRecords().privilegeInfo.app_review = false;
  visitAgain();
  for (const char* page : {"guide_01", "guide_02"}) tap(std::string(page) + "/pivot/blackcover");
  pass(1);
  for (int told = 0; told < 5 && !shows("@review_title"); ++told) {
    ASSERT_EQ(popups(), 1);
    back();
  }
  EXPECT_TRUE(shows("@review_title"));
  EXPECT_EQ(lobbyState()._comebackUserEquipSetting, -1);
  EXPECT_EQ(gameState<LackProperty>()._lackPropertyPreviousSequence, LackProperty::NONE);
  EXPECT_EQ(holdings().ChargedVey, 500);  // is told after a match
}

TEST_F(StartUpSteps, AGiftAfterAMatchIsToldOfWhereverThatWasLeftFor) {
  start();
  waitForStart();
  holdings().ChargedVey = 500;
  player().wallet.vey_value = util::veyLimits().charge_itemValue;
  global().currentScene = SCENE_GAME;
  go(SCENE_CHARACTER);
  go(SCENE_LOBBY);
  waitForStart(2);
  pass(1);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::FREE_CHARGE_VEY));
}

TEST_F(StartUpSteps, PurchasesAreRestoredAgainAfterAnAbsenceOnAnyScreen) {
  start();
  waitForStart();
  for (const int32_t scene : {SCENE_LOBBY, SCENE_CHANNEL}) {
    go(scene);
    world().pause(true);
    world().pause(false);
    EXPECT_FALSE(lobbyState()._RestoreItemExecuted) << scene;
    visitAgain();
    waitUntil([] { return lobbyState()._RestoreItemExecuted; });
  }
}

TEST_F(StartUpSteps, ThePlatformsNoticesStayHiddenForADay) {
  start();
  waitForStart();
  Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json::parse("{}"));
  const Saved<int64_t>& hiddenAt = remembered::noticesHiddenAt;
  const auto isTaken = [this] { return lobbyState()._IsImageNoticeShowed || popups() > 0; };
  hiddenAt.set(now() - TimeManager::DAY_SEC + 60);
  visitAgain();
  EXPECT_FALSE(isTaken());
  TimeManager::AddTestAddTime(60);
  visitAgain();
  EXPECT_TRUE(isTaken());
}

TEST_F(StartUpSteps, ThePlatformsNoticesOpenOnceAfterALogin) {
  start();
  waitForStart();
  Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json::parse("{}"));
  edit(tables()._lstUiDefine[UIDefine::SHOW_LOBBY_WEBVIEW]).value = "1";
  const auto isShown = [] { return bool(PopupManager::GetPopupRoot(PopupType::IMG_NOTICE)); };
  visitAgain();
  EXPECT_TRUE(isShown());
  PopupManager::CloseAllPopup();
  pass(1);
  visitAgain();
  EXPECT_FALSE(isShown());
}

}  // namespace
