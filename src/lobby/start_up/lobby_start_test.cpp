#include <gmock/gmock.h>

#include "app/content_records.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "app/tessly_notice.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/billing/billing_requests.h"
#include "core/saved.h"
#include "core/stored_setting_keys.h"
#include "core/time_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/sales.h"
#include "items/wallet_checks.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "net/messages/equipment.h"
#include "net/messages/friends.h"
#include "net/messages/hardcore.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/membership.h"
#include "net/messages/mini_games.h"
#include "net/messages/mission_betting.h"
#include "net/messages/owned_items.h"
#include "net/messages/rankings.h"
#include "net/messages/tournament_betting.h"
#include "net/messages/world_run.h"
#include "platform/sdk/json.h"
#include "servers/match/hosted_match.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::Player;
using servers::Servers;

struct LobbyStart : Playing {
  LobbyStart() { startsByItself = false; }

  template <class Request>
  size_t asked() {
    return servers().heard<Request>().size();
  }
  // This request is among the last of a visit.
  void waitForStart(size_t visits = 1) {
    waitUntil([&] { return asked<P_CG_USER_RECOMMEND_INFO>() == visits; }, 40);
  }
  void visitAgain() {
    const size_t visits = asked<P_CG_USER_RECOMMEND_INFO>();
    global().ChangeScene(SCENE_LOBBY, false, true, true);
    waitForStart(visits + 1);
    pass(1);
  }
  void tell(const PACKET_BASE& message) { player().send(message), pass(0.5); }
};

TEST_F(LobbyStart, AsksAtEachVisitButSomeThingsOnce) {
  start(), waitForStart(), pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_NE(schedules().GetCurrentGeniusScheduleInfo(), nullptr);
  visitAgain();
  EXPECT_EQ(asked<P_CG_LOCALLOGIN>(), 2u);
  EXPECT_EQ(asked<P_CG_REFRESH_LADDER_RANK_SCHEDULE>(), 2u);
  EXPECT_EQ(asked<P_CG_MINIGAME_RANKING_EXISTS_REWARD>(), 1u);
  EXPECT_EQ(asked<P_CG_DAY_BUFF_EVENT>(), 1u);
}

struct Obstacle {
  const char* name;
  void (*put)(Servers&);
};
void PrintTo(const Obstacle& obstacle, std::ostream* out) { *out << obstacle.name; }
struct LobbyStartDespite : LobbyStart, testing::WithParamInterface<Obstacle> {};

template <class Request>
void silence(Servers& servers) {
  servers.replace([](Player&, const Request&) {});
}
template <class Request>
void refusal(Servers& servers) {
  servers.refuse<Request>(PACKET_ERROR_CODE::ERROR_USE_ITEM);
}

TEST_P(LobbyStartDespite, ThePopupsComeAndNothingStaysLocked) {
  GetParam().put(servers());
  player().privilege.app_review = false;
  start();
  waitFor("Having fun?", 40);
  pass(1);
  EXPECT_FALSE(global().IsLockPacket());
}
INSTANTIATE_TEST_SUITE_P(
    Servers, LobbyStartDespite,
    testing::Values(Obstacle{"no schedule", silence<P_CG_REFRESH_LADDER_RANK_SCHEDULE>},
                    Obstacle{"no damage rank", silence<P_CG_USER_DAMAGE_LADDER_INFO>},
                    Obstacle{"no hardcore record", silence<P_CG_USER_HARDCORE_INFO>},
                    Obstacle{"refused schedule", refusal<P_CG_REFRESH_LADDER_RANK_SCHEDULE>},
                    Obstacle{"refused damage rank", refusal<P_CG_USER_DAMAGE_LADDER_INFO>}));

TEST_F(LobbyStart, ASeasonThatIsRefusedHoldsUpNoOtherSchedule) {
  servers().refuse<P_CG_REFRESH_ODD_RANK_SCHEDULE>(PACKET_ERROR_CODE::ERROR_ODD_RANK);
  servers().refuse<P_CG_REFRESH_WORLD_RUN_SCHEDULE>(PACKET_ERROR_CODE::ERROR_WORLD_RUN);
  start(), waitForStart(), pass(1);
  EXPECT_THAT(schedules().packetList, testing::IsEmpty());
}

TEST_F(LobbyStart, ALostConnectionEndsItWithoutALock) {
  servers().replace([this](Player&, const P_CG_USER_DAMAGE_LADDER_INFO&) { servers().cut(); });
  start();
  waitUntil([&] { return canTap("btn_ok"); });
  pass(20);
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_TRUE(canTap("btn_ok"));
}

TEST_F(LobbyStart, ClaimsEachSeasonsRewardOnce) {
  servers().replace([](Player& player, const P_CG_REFRESH_LADDER_RANK_SCHEDULE&) {
    P_GC_REFRESH_LADDER_RANK_SCHEDULE reply;
    auto& round = reply.geniusSchedule[0];
    round.season = 5, round.round = 2, round.endTime = player.servers.clock.now() + 3600;
    player.send(reply);
  });
  servers().replace([](Player& player, const P_CG_USER_DAMAGE_LADDER_INFO&) {
    P_GC_USER_DAMAGE_LADDER_INFO reply;
    reply.info.isReward = true;
    player.send(reply);
  });
  servers().replace([](Player& player, const P_CG_HARDCORE_REWARD&) { player.send(P_GC_HARDCORE_REWARD()); });
  player().record.ladderType = Define::LADDER_TYPE_NORMAL;
  start();
  waitUntil([] { return bool(PopupManager::GetPopupRoot(PopupType::HARDCORE_MODE_REWARD_RESULT)); });
  PopupManager::CloseAllPopup(), waitForStart();
  EXPECT_EQ(asked<P_CG_USE_RANK_REWARD_LADDER>(), 1u);
  EXPECT_EQ(asked<P_CG_USER_DAMAGE_LADDER_REWARD>(), 1u);
  EXPECT_EQ(asked<P_CG_HARDCORE_REWARD>(), 1u);
  EXPECT_FALSE(hardcore().IsWaitHardcoreReward);
}

TEST_F(LobbyStart, TheRankingsButtonGetsItsAnswerAndItsLockBack) {
  start(), waitForStart();
  tap("btn_ranking");
  EXPECT_EQ(asked<P_CG_REFRESH_LADDER_RANK_SCHEDULE>(), 2u);
  EXPECT_FALSE(GUIlobby::current()->_isShowRankingPopup);
  EXPECT_FALSE(global().IsLockPacket());
}

// An automatic match leads on to the channels while the ranking is still on its way.
TEST_F(LobbyStart, ARankingThatComesTooLateLeavesTheNextScreenUnlocked) {
  start(), waitForStart(), pass(1);
  servers().replace([this](Player& player, const P_CG_REFRESH_LADDER_RANK_SCHEDULE&) {
    global().ChangeScene(SCENE_CHANNEL);
    servers().clock.after(1, [&player] { player.send(P_GC_REFRESH_LADDER_RANK_SCHEDULE()); });
  });
  tap("btn_ranking"), pass(3);
  EXPECT_EQ(scene(), SCENE_CHANNEL);
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(LobbyStart, StandsInForAScreenThatAMatchLeadsToInVain) {
  start(), waitForStart();
  global().currentScene = SCENE_GAME;
  global().ChangeScene(SCENE_INTERLEAGUE), waitForStart(2);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_TRUE(shows(text::of("not_open_yet")));
  tap("btn_ranking");
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(LobbyStart, PopupsComeOneAtATimeInTheirOrder) {
  start(), waitForStart();
  global().privilegeInfo.app_review = false;
  holdings().levelUp = 31;  // has no bonus to wait for
  tell(P_GC_CONTINUOUS_LOSE_REWARD());
  visitAgain();
  waitFor("Level up!"), back(), tap("btn_ok");
  waitFor("Chin up!"), pass(2);
  EXPECT_EQ(popups(), 1);
  picture("losing_streak");
  tap("btn_reward");
  waitFor("Having fun?");
  EXPECT_EQ(popups(), 1);
  back();
  visitAgain();
  EXPECT_EQ(popups(), 0);
}

TEST_F(LobbyStart, APopupEndsAnAutoMatchAndNoneLeadsOnToTheChannels) {
  start(), waitForStart();
  tell(P_GC_CONTINUOUS_LOSE_REWARD());
  global().SetAutoMatch(true);
  visitAgain();
  tap("btn_reward"), pass(1);
  EXPECT_FALSE(global().IsAutoMatch());
  EXPECT_EQ(scene(), SCENE_LOBBY);

  global().gameRecordInfo.lastType = 1;  // with an automatic match the step for the last game is left out
  global().SetAutoMatch(true);
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([&] { return scene() == SCENE_CHANNEL; });
  EXPECT_EQ(asked<P_CG_CLEAR_LAST_GAME_RECORD>(), 0u);
  global().SetAutoMatch(false);
}

// Each match brings a new lobby, which knows nothing of what the last one showed.
TEST_F(LobbyStart, ATrialThatWasToldOfHoldsUpNoLaterAutoMatch) {
  start(), waitForStart();
  startUpNotes()._trialInfo = {true, 3};
  global().SetAutoMatch(true);
  global().currentScene = SCENE_GAME;
  global().ChangeScene(SCENE_LOBBY);
  waitUntil([&] { return scene() == SCENE_CHANNEL; }, 40);
  EXPECT_TRUE(global().IsAutoMatch());
  global().SetAutoMatch(false);
}

TEST_F(LobbyStart, GoodsWhoseTrialHasEndedComeOffWithTheSlotBehind) {
  servers().replace([](Player& player, const P_CG_EQUIP_USER_GOODS& request) {
    P_GC_EQUIP_USER_ITEM_GOODS reply;
    reply.userItemSeq = request.userItemSeq;
    player.send(reply);
  });
  start(), waitForStart();
  auto& worn = global().EquipInfo.goodsList.goodsList;
  const int64_t kept = worn[0].seq;
  worn[5] = worn[3], worn[3] = {};
  USER_ITEM_GOODS lent = worn[1];
  lent.trialtime = 0, lent.trial_IteminfoID = 3;
  inventory().UpdateGoods(lent);
  visitAgain();
  EXPECT_EQ(worn[0].seq, kept);
  EXPECT_EQ(worn[1].seq, 0);
  EXPECT_EQ(worn[5].seq, 0);
}

TEST_F(LobbyStart, AShortcutIntoTheLobbyTakesThePlaceOfThePopups) {
  start(), waitForStart();
  tell(P_GC_CONTINUOUS_LOSE_REWARD());
  global().currentScene = SCENE_SHOP;
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::LOBBY_ADVERTISING_POPUP);
  waitForStart(2), pass(1);
  EXPECT_FALSE(DirectMoveManager::Instance().HasWork());
  EXPECT_FALSE(shows("Chin up!"));
}

TEST_F(LobbyStart, OffersOpenInTheirOrderAndEachOnce) {
  start(), waitForStart();
  AdsManager::Initialize(), waitUntil(AdsManager::IsLoaded);
  engine::settings::setInt(StoredSettingKeys::BANNER_MALL_POPUP(9021), 0);
  URGENCY_POPUP_STORE urgent;
  urgent.id = 1, urgent.EndDate = now() + 600;
  billingState()._lstUrgencyPopupStore = {urgent};
  global()._dicCheckIngameSpotAds = {{SpotAdsCtrl::CHAR_ENCHANT, 3}};
  visitAgain();
  std::vector<int32_t> opened;
  for (int i = 0; i < 5 && popups() > 0; ++i) {
    for (const int32_t type : {PopupType::BANNER_MALL, PopupType::URGENCY_POPUP_STORE, PopupType::SPOT_POPUP})
      if (PopupManager::GetPopupRoot(type)) opened.push_back(type);
    picture("start_up_offer_" + std::to_string(opened.size()));
    GUIManager::Instance()->DestroyAllPopup(), pass(1);
  }
  ASSERT_FALSE(opened.empty());
  EXPECT_EQ(opened.front(), PopupType::BANNER_MALL);
  EXPECT_EQ(opened.back(), PopupType::SPOT_POPUP);
  EXPECT_TRUE(global()._dicCheckIngameSpotAds.empty());
  visitAgain();
  EXPECT_EQ(popups(), 0);
}

TEST_F(LobbyStart, NoNewsHoldsUpThePopupsBehindIt) {
  start(), waitForStart();
  lobbyState()._comebackUserEquipSetting = 1;
  gameState<LackProperty>()._lackPropertyPreviousSequence = LackProperty::VEY_RECOVERY;
  P_GC_CUSTOM_EVENT_REWARD tenWins;
  tenWins.customEventInfo.eventEndTime = now() + 60;
  P_GC_DROP_REWARD dropped;
  dropped.dropreward_accrue_value = 3;
  tell(tenWins), tell(dropped);
  global().gameRecordInfo.recovery_able_vey = holdings().ChargedVey = 500;
  global().privilegeInfo.app_review = false;
  visitAgain();
  for (int told = 0; told < 5 && !shows("Having fun?"); ++told) {
    ASSERT_EQ(popups(), 1);
    back();
  }
  EXPECT_TRUE(shows("Having fun?"));
  EXPECT_EQ(lobbyState()._comebackUserEquipSetting, -1);
  EXPECT_EQ(gameState<LackProperty>()._lackPropertyPreviousSequence, LackProperty::NONE);
  EXPECT_EQ(holdings().ChargedVey, 500);  // is told after a match
}

TEST_F(LobbyStart, PurchasesAreRestoredAgainAfterAnAbsenceOnAnyScreen) {
  start();
  waitUntil([] { return lobbyState()._RestoreItemExecuted; });
  go(SCENE_CHANNEL);
  world().pause(true), world().pause(false);
  EXPECT_FALSE(lobbyState()._RestoreItemExecuted);
}

TEST_F(LobbyStart, ThePlatformsNoticesStayHiddenForADay) {
  start(), waitForStart();
  Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json::parse("{}"));
  const Saved<int64_t> hiddenAt(StoredSettingKeys::LOBBY_NOTIFICATION_CHECK_TIME);
  const auto isTaken = [this] { return lobbyState()._IsImageNoticeShowed || popups() > 0; };
  hiddenAt.set(now() - TimeManager::DAY_SEC + 60);
  visitAgain();
  EXPECT_FALSE(isTaken());
  TimeManager::AddTestAddTime(60);
  visitAgain();
  EXPECT_TRUE(isTaken());
}

TEST_F(LobbyStart, ANoticeInOtherLanguagesLeavesTheOneBeforeInTheChat) {
  start(), waitForStart();
  for (const char* notice : {R"({"content":"New boards are open"})", "{}"})
    Brevant::TesslyNotice::Instance().normalNotice.emplace_back(Tessly::Json::parse(notice));
  visitAgain();
  tap("btn_chat"), waitFor("New boards are open"), picture("chat_notice_languages");
}

// With an account of the platform, which is signed in again without a question after a lost connection.
struct LobbyCutOff : LobbyStart {
  LobbyCutOff() { startsAsAWhole = true; }
  void SetUp() override { start(), downloadAndPlay(*this), waitForStart(), pass(1); }
  void cutAndComeBack() {
    servers().cut();
    waitFor("The connection was lost"), pass(1), picture("cut_in_the_lobby");
    EXPECT_EQ(PopupManager::GetPopupRoot(PopupType::TOPAZ_INFO), nullptr);
    const size_t visits = asked<P_CG_USER_RECOMMEND_INFO>();
    tap("OK"), waitForStart(visits + 1), pass(1);
  }
};

TEST_F(LobbyCutOff, ThePlayerIsToldAndGetsBackIn) {
  const int64_t account = global().OwnerInfo.accountSeq;
  open(PopupType::TOPAZ_INFO);
  player().wallet.gold_value = 4321;
  cutAndComeBack();
  picture("back_in_the_lobby");
  EXPECT_EQ(global().OwnerInfo.accountSeq, account);
  EXPECT_TRUE(shows("4,321"));
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(asked<P_CG_MINIGAME_RANKING_EXISTS_REWARD>(), 2u);
  go(SCENE_CHANNEL);
}

TEST_F(LobbyCutOff, AMatchThatWasLostMeanwhileIsToldAfterTheLogin) {
  player().privilege.vip_exp = 2000;  // with shields
  go(SCENE_CHANNEL), tap("btn_03"), tap("btn_start");
  waitUntil([this] { return asked<P_CG_READY_OK>() == 1; }, 60);
  servers().cut();
  waitFor("The connection was lost");
  const auto match = servers::HostedMatch::of(player());
  match->GiveUp(player().id);
  tap("OK"), waitForStart(2), pass(1);
  picture("lost_while_cut_off");
  EXPECT_NE(PopupManager::GetPopupRoot(PopupType::DISCONNECT_RESULT), nullptr);
  back();
  EXPECT_EQ(player().record.lastType, 0);
}

// --- while the player stays

TEST_F(LobbyStart, AnOpenEventIsAskedForAgainAtEachReset) {
  servers().replace(
      [](Player& player, const P_CG_MATCHING_CARD_SCHEDULE&) { player.send(P_GC_MATCHING_CARD_SCHEDULE()); });
  servers().replace([](Player& player, const P_CG_REFRESH_MATCHING_CARD_INFO&) {
    P_GC_REFRESH_MATCHING_CARD_INFO reply;
    reply.info.resetTime = player.servers.clock.now() + 5;
    player.send(reply);
  });
  start(), waitForStart(), pass(1);
  EXPECT_EQ(asked<P_CG_REFRESH_MATCHING_CARD_INFO>(), 0u);
  global().MatchingCardSchedule.startTime = 1;
  global().MatchingCardSchedule.endTime = now() + 3600;
  visitAgain();
  EXPECT_EQ(asked<P_CG_REFRESH_MATCHING_CARD_INFO>(), 1u);
  pass(7);
  EXPECT_EQ(asked<P_CG_REFRESH_MATCHING_CARD_INFO>(), 2u);
}

TEST_F(LobbyStart, AMembershipThatRunsOutIsAskedForOnce) {
  start(), waitForStart(), pass(1);
  const size_t before = asked<P_CG_USER_MEMBERSHIP_INFO>();
  global().UserMembershipInfo.resetTime = now() + 6;
  visitAgain();
  EXPECT_EQ(asked<P_CG_USER_MEMBERSHIP_INFO>(), before);
  pass(12);
  EXPECT_EQ(asked<P_CG_USER_MEMBERSHIP_INFO>(), before + 1);
}

TEST_F(LobbyStart, ABettingDayWithoutAResultIsAskedForOnce) {
  start(), waitForStart();
  P_GC_REFRESH_MISSION_BETTING_SCHEDULE season;
  season.scheduleInfo.startTime = now() - 3 * TimeManager::DAY_SEC - 60;
  season.scheduleInfo.endTime = now() + TimeManager::DAY_SEC;
  servers().replace(
      [season](Player& player, const P_CG_REFRESH_MISSION_BETTING_SCHEDULE&) { player.send(season); });
  tell(season);
  const size_t before = asked<P_CG_REFRESH_MISSION_BETTING_SCHEDULE>();
  visitAgain(), pass(5);
  EXPECT_EQ(asked<P_CG_REFRESH_MISSION_BETTING_SCHEDULE>(), before + 1);
  EXPECT_EQ(schedules().MissionBettingSchedule.CurrentDay, 3);
}

// --- messages

TEST_F(LobbyStart, ASaleIsToldWithItsOwnTotal) {
  start(), waitForStart();
  sales().goods = {1234, Define::ITEM_TYPE::ITEM_TYPE_GOLD};
  sales().characters.price = 77;
  P_GC_RESELL_GOODS sold;
  tell(sold), picture("sale");
  EXPECT_TRUE(shows("1,234 Gold"));
  EXPECT_EQ(sales().goods.price, 0);
  EXPECT_EQ(sales().characters.price, 77);
}

TEST_F(LobbyStart, AVoidedBetIsExplainedBeforeItsPointsComeBack) {
  start(), waitForStart();
  const size_t before = asked<P_CG_UPDATE_GAME_RECORD_INFO>();
  P_GC_TOURNAMENT_ROUND_BETTING_REWARD bet;
  constexpr int32_t voided = 2;
  bet.resultState = voided, bet.rewardType = Define::ETournamentBettingType::LadderPoint,
  bet.rewardValue = 50;
  tell(P_GC_TOURNAMENT_ROUND_BETTING_INFO());
  tell(bet), picture("voided_bet");
  EXPECT_EQ(asked<P_CG_UPDATE_GAME_RECORD_INFO>(), before);
  tap("btn_ok");
  EXPECT_EQ(asked<P_CG_UPDATE_GAME_RECORD_INFO>(), before + 1);
}

}  // namespace
