#include <gmock/gmock.h>

#include "app/all_mall.h"
#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/ladder_users.h"
#include "app/lobby_state.h"
#include "app/remembered.h"
#include "app/tessly_notice.h"
#include "app/tickets.h"
#include "app/web_data_manager.h"
#include "commerce/billing/billing_requests.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"
#include "engine/draw.h"
#include "items/owned/inventory.h"
#include "lobby/burning/burning.h"
#include "lobby/gui_lobby.h"
#include "lobby/hub/gui_hud.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/hub/side_menu.h"
#include "match/entry/match_making.h"
#include "missions/betting/betting_rules.h"
#include "modes/expedition/expedition_manager.h"
#include "net/messages/adverts.h"
#include "net/messages/play_boxes.h"
#include "net/messages/rankings.h"
#include "net/messages/season_pass.h"
#include "platform/desktop/back_end.h"
#include "rules/ladder_grades.h"
#include "rules/level_locks.h"
#include "rules/refusal.h"
#include "servers/gambler_season.h"
#include "servers/servers.h"
#include "servers/tournament.h"
#include "session/ads_manager.h"
#include "session/disconnect.h"
#include "society/rankings/odd_season.h"
#include "testing/log_watch.h"
#include "testing/playing.h"
#include "text/money_texts.h"
#include "tuning/map/tuning_state.h"
#include "ui/hud_purses.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/ui_events.h"
#include "widgets/sprite.h"

namespace {

constexpr const char* notOpen = "not open yet";

URGENCY_POPUP_STORE offerUntil(int64_t end, int32_t id = 1, bool isForNewcomers = false) {
  URGENCY_POPUP_STORE offer;
  offer.id = id;
  offer.EndDate = end;
  offer.newbieSpot = isForNewcomers;
  return offer;
}
// Makes the player a newcomer who can buy the offer for newcomers for so many seconds.
void becomeNewcomer(int64_t seconds) {
  global().ownRecords().userStampInfo.type = Define::USER_STAMP_TYPE::NEWBIE_1WEEK;
  global().ownRecords().userStampInfo.limitTime = now() + seconds +
                                                  TimeManager::WEEK_DAY * TimeManager::DAY_SEC -
                                                  tables().GetUiDefineValue(UIDefine::NEWBIE_POPUP_TIME);
}

struct LobbyScreen : Playing {
  LobbyScreen() { startsByItself = false; }

  void enter() {
    start();
    pass(1);
    while (popups() > 0) back();
  }
  void refresh() {
    GUIlobby::current()->Refresh();
    pass(0.2);
    waitUntil(sight::takesTouches);
  }
  void quiet() {
    waitUntil([this] { return !sees("lblMessage"); });
  }
};

TEST_F(LobbyScreen, ShowsThePlayerOnEveryShapeOfScreen) {
  enter();
  EXPECT_TRUE(shows(player().userInfo.nickName.str()));
  EXPECT_TRUE(shows(MoneyTexts::GetStringThousandMarking(player().wallet.gold_value)));
  EXPECT_EQ(textOf("my_vey/num_label"), MoneyTexts::GetStringFromMoney(player().wallet.vey_value));
  EXPECT_TRUE(sees("character_info/pivot"));
  for (const int height : {576, 720, 960}) {
    engine::Screen::resize(1280, height);
    pass(0.2);
    for (const char* button :
         {"btn_game_start", "btn_shop", "btn_ranking", "btn_today_guide", "btn_setting", "my_vey"})
      EXPECT_TRUE(canTap(button)) << height;
    picture("lobby_" + std::to_string(height));
  }
}

TEST_F(LobbyScreen, ItsMenusFitALowScreenInKorean) {
  language = "kr";
  engine::Screen::resize(1280, 576);
  enter();
  picture("lobby_korean");
  tap("btn_menu");
  picture("lobby_menu_korean");
  back();
  EXPECT_FALSE(sees("btn_attendance"));
  tap("btn_inventory");
  picture("lobby_bag_korean");
  back();
  EXPECT_EQ(popups(), 0);
}

// Whatever a button leads to, or would: the player is told something, and can go on.
TEST_F(LobbyScreen, EveryButtonAnswersAndLeavesNothingLocked) {
  enter();
  const auto tryOut = [this](const std::string& name, const char* behind) {
    SCOPED_TRACE(name);
    if (name == "btn_menu" || name == "btn_inventory") return;
    if (behind && !sees(name)) tap(behind);
    ASSERT_TRUE(sees(name));
    const int before = popups();
    tap(name);
    // A button of the bag may close it for what it opens.
    EXPECT_TRUE(sees("lblMessage") || sees("COMMON_CHAT") || popups() > before || scene() != SCENE_LOBBY ||
                (popups() > 0 && !sees(name)));
    EXPECT_FALSE(global().IsLockPacket());
    quiet();
    while (popups() > 0 || scene() != SCENE_LOBBY || sees("btn_attendance") || sees("COMMON_CHAT")) back();
  };
  for (const auto& [place, behind] : {std::pair<LobbyPlace, const char*>{LobbyPlace::bottom, nullptr},
                                      {LobbyPlace::side, nullptr},
                                      {LobbyPlace::inventory, "btn_inventory"},
                                      {LobbyPlace::menuTop, "menu_grid/btn_menu"},
                                      {LobbyPlace::menu, "menu_grid/btn_menu"}})
    for (const LobbyButton::Entry& button : LobbyButton::at(place)) {
      const std::string path(button.path);  // its end is enough: the menu moves buttons into slots
      if (!button.isShown || button.isShown()) tryOut(path.substr(path.rfind('/') + 1), behind);
    }
  for (const char* other :
       {"btn_diamond", "btn_gold", "btn_topaz", "gold/ico", "btn_chat", "btn_setting", "btn_vip", "my_vey",
        "character_info/pivot", "btn_banner_mall_default", "btn_game_start"})
    tryOut(other, nullptr);
}

TEST_F(LobbyScreen, ARefusedRankingFreesTheLobby) {
  enter();
  servers().refuse<P_CG_REFRESH_LADDER_RANK_SCHEDULE>(1);
  tap("btn_ranking");
  while (popups() > 0) back();
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_FALSE(GUIlobby::current()->_isShowRankingPopup);
}

TEST_F(LobbyScreen, ARankingThatHangsLetsACallToAMatchBeAnswered) {
  enter();
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  servers().delay<P_CG_REFRESH_LADDER_RANK_SCHEDULE>(servers::Servers::forever);
  tap("btn_ranking");
  cup.moveOn(cup.info.timestampForStageBegin[3] + 5 - servers().clock.now());
  waitFor("@Tournament_73");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
}

TEST_F(LobbyScreen, ANewPlayerIsPointedToTheWayToPlayAndFindsLocks) {
  account = servers::AccountKind::newPlayer;
  enter();
  waitUntil([this] { return sees("guide/TOUTORIAL_TOUCH_EFFECT_NEW/arrow"); });
  EXPECT_FALSE(sees("btn_maptuning"));
  EXPECT_EQ(textOf("level_gauge/label"), "0%");
  picture("lobby_new_player");
  tap("btn_vip");
  EXPECT_TRUE(sees("btn_lvup_reward")) << "newcomers are members, who have another button there";
  back();
  tap("btn_inventory");
  EXPECT_TRUE(sees("btn_goods/level_lock/label"));
  picture("lobby_bag");
  tap("btn_goods");
  EXPECT_FALSE(shows(notOpen));
  EXPECT_EQ(popups(), 1);
}

TEST_F(LobbyScreen, ANewcomerIsToldWhatALevelHasOpened) {
  account = servers::AccountKind::newPlayer;
  player().userInfo.exp = tables().UserLevelToExp(5);
  for (const char* lesson : {"tutorial_lobby_goods_open", "tutorial_guild_tab", "tutorial_complete_tab"})
    player().privilege.tutorial[tables().GetTutorial(lesson)->tutorialIndex] = 0;
  enter();
  const auto comeBack = [this] {
    go(SCENE_CHANNEL);
    go(SCENE_LOBBY);
    pass(3);
    for (; popups() > 0; pass(2)) back();  // offers come first
  };
  for (const char* told : {"You may now wear equipment!", "You can join a guild now!"}) {
    waitFor(told);
    pass(1);
    picture("lobby_level_opens");
    tap("TUTORIAL_DIALOGUE_GUIDE/main/TouchArea");
    pass(1);
    comeBack();
  }
  EXPECT_FALSE(SceneMessageEx::current()->IsPlayingTutorial()) << "crafting opens later";
}

// The guide is finished before a level has opened most of it.
TEST_F(LobbyScreen, WhoHasFinishedTheGuideIsToldWhatALevelHasOpened) {
  player().userInfo.exp = tables().UserLevelToExp(5);
  player().privilege.tutorial[tables().GetTutorial("tutorial_guild_tab")->tutorialIndex] = 0;
  enter();
  waitFor("You can join a guild now!");
  pass(1);
  picture("lobby_level_opens_later");
}

TEST_F(LobbyScreen, ShowsAllThatTheFeaturesFeedIt) {
  engine::Screen::resize(1280, 576);
  enter();
  LobbyFeeds& feeds = lobbyFeeds();
  allMall()._lstLobbyMallInfo = {{.stringIndex = "lobby_special_shop"}};
  billingState()._lstUrgencyPopupStore = {offerUntil(now() + 20)};
  GuildManager::instance().GuildDispatchInfo = {
      .startTime = now() - 1, .endTime = now() + 20, .resetTime = now() + 60};
  ladderUsers()._myRank = 7;
  feeds.weekMission = MissionInfo{.complete = {.value = 3}, .mission_desc = "lobby_records"};
  feeds.weekProgress = USER_MISSION_INFO{.cval = 3};
  lobbyState()._surveyInfo.resize(4);
  lobbyState()._isReceiveWaitReward = true;
  WebDataManager::instance()._lstSkillMixHottime = {{.startDate = now() - 5, .endDate = now() + 20}};
  for (int i = 0; i < 3; ++i) Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json());
  GUIlobby::current()->SetImageNoticeCount(3);
  GUIhud::current()->SetChatLabel("Otter: who is up for a match?");
  refresh();
  EXPECT_EQ(textOf("btn_message/new"), "14") << "with eight gifts and two letters";
  EXPECT_TRUE(shows("@mailbox_wait_reward_exist"));
  EXPECT_TRUE(shows("@lobby_mission_claim"));
  EXPECT_FALSE(sees("btn_guild/update"));
  picture("lobby_fed");

  EXPECT_TRUE(sees("point0/front"));
  pass(6);
  EXPECT_TRUE(sees("point1/front"));
  EXPECT_FALSE(sees("point0/front"));
  EXPECT_FALSE(sees("point3"));
  tap("btn_inventory");
  picture("lobby_bag_hot_time");
  const char* timed[] = {"btn_urgency_popup_store", "skillcard_event", "Visiting the investigator",
                         "event/banner"};
  for (const char* thing : timed) EXPECT_TRUE(sees(thing)) << thing;
  servers().clock.set(now() + 30);
  TimeManager::SetUTCStandard(now() + 30);
  pass(1.5);
  for (const char* thing : timed) EXPECT_FALSE(sees(thing)) << thing;
  EXPECT_TRUE(sees("btn_guild/update"));
}

TEST_F(LobbyScreen, ANewSeasonOfTuningAndAMiniGamesRewardAreMarked) {
  enter();
  // An expedition that can set out would set the mark, too, so one is under way.
  USER_EXPEDITION_INFO away = *expedition().UsrExpeditionInfo();
  away.endTime = now() + 3600;
  expedition().setUsrExpeditionInfo(away);
  tap("btn_menu");
  const auto tuningMark = [&] { return the("btn_maptuning/new").get<widget::Sprite>()->name(); };
  EXPECT_TRUE(sees("btn_maptuning/new")) << "its missions have rewards to give";
  EXPECT_EQ(tuningMark(), "dot_new");
  open(PopupType::MAP_TUNING_MISSION);
  tap("btn_recieve_all");
  pass(3);
  back();
  refresh();
  EXPECT_FALSE(sees("btn_maptuning/new") || sees("btn_minigame/new"));
  ++tuning::season().mapAbilityID;
  miniGames().userMiniGameRankingExistsReward = {1, 500, false};
  refresh();
  EXPECT_TRUE(sees("btn_maptuning/new") && sees("btn_minigame/new"));
  EXPECT_EQ(tuningMark(), "ico_new") << "there is nothing to take";
}

TEST_F(LobbyScreen, AdvertsAreMarkedUntilTheyWereLookedAt) {
  enter();
  EXPECT_FALSE(sees("btn_ad") || sees("diamond/new"));
  lobbyState().IS_RECEIVE_ADS = false;
  lobbyFeeds().canAds = [](int32_t) { return true; };
  marksChanged()();
  tap("btn_ad");
  picture("lobby_adverts");
  EXPECT_TRUE(sees("diamond/new"));
  EXPECT_THAT(textOf("btn_ad/lb_time"), testing::HasSubstr(":"));
  EXPECT_TRUE(sees("ad_box/new")) << "nothing is opened before the adverts are known";
  lobbyState().IS_RECEIVE_ADS = true;
  tap("btn_ad");
  EXPECT_FALSE(sees("ad_box/new"));

  const int64_t end = now() + 60;
  servers().replace([end](servers::Player& player, const P_CG_ADVERTISING_LIST&) {
    P_GC_ADVERTISING_LIST reply;
    reply.list[0] = {.type = ADVERTISING_TYPE::AD_CASH, .currentCount = 3, .resetTime = end + 30};
    reply.list[1] = {.type = ADVERTISING_TYPE::AD_CASH_LEVEL, .currentCount = 1, .resetTime = end};
    player.send(reply);
  });
  AdsManager::Send_CG_ADVERTISING_LIST(*GUIhud::current(), [] {});
  waitUntil([this] { return !sees("diamond/new"); });
  servers().clock.set(end - 1);
  TimeManager::SetUTCStandard(end - 1);
  waitUntil([this] { return sees("diamond/new"); });
}

TEST_F(LobbyScreen, ANewbieHasABannerAndAGuideMissionOfTheirOwn) {
  enter();
  LobbyFeeds& feeds = lobbyFeeds();
  global().ownRecords().userStampInfo.type = Define::USER_STAMP_TYPE::NEWBIE_1WEEK;
  allMall()._lstMallInfo.clear();
  WebDataManager::instance()._mapEscalationMallInfo.clear();
  allMall()._lstLobbyMallInfo = {{.stringIndex = "lobby_offers"}, {.stringIndex = "lobby_special_shop"}};
  allMall()._lstMallInfo = {{.mallType = Define::MALL_TYPE::MALL_TYPE_BANNER,
                             .displayOrder = 10000,
                             .productID = -1,
                             .endDate = now() + 600,
                             .userType = -1}};
  bool isShown = false;
  feeds.guideMission = {tables().GetDuelistGuideMission(1), true, USER_MISSION_INFO{.cval = 1},
                        [&](auto) { isShown = true; }};
  refresh();
  picture("lobby_newbie");
  EXPECT_EQ(textOf("btn_banner_mall/title"), text::of("lobby_special_shop"));
  EXPECT_THAT(textOf("btn_banner_mall/time"), testing::EndsWith("left"));
  tap("@lobby_mission_claim");
  EXPECT_TRUE(isShown);
  allMall()._lstMallInfo[0].buyLimit = 1;
  allMall()._lstUserMallInfo = {{.mallSeq = allMall()._lstMallInfo[0].seq, .buyCount = 1}};
  waitUntil([this] { return textOf("btn_banner_mall/title") == text::of("lobby_offers"); });
}

TEST_F(LobbyScreen, ANoticeThatIsDraggedToStaysForAWholeTurn) {
  enter();
  for (int i = 0; i < 3; ++i) Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json());
  GUIlobby::current()->SetImageNoticeCount(3);
  pass(3);
  dragBy("grid/ITEM_LOBBY_IMAGE_NOTICE", {-200, 0});
  pass(2.5);
  EXPECT_TRUE(sees("point1/front"));
  waitUntil([this] { return sees("point2/front"); });
  waitUntil([this] { return sees("point0/front"); });
}

TEST_F(LobbyScreen, ANoticeThatIsTappedWhileItComesInArrives) {
  enter();
  for (int i = 0; i < 3; ++i) Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json());
  GUIlobby::current()->SetImageNoticeCount(3);
  waitUntil([this] { return sees("point1/front"); });
  pass(0.1);
  tapAt(sight::middleOf(the("grp_notice/bg")));
  pass(1);
  constexpr float width = 264;
  EXPECT_NEAR(the("grp_notice/ScrollView").position().x, -width, 2);
}

TEST_F(LobbyScreen, TheStoresServicesUnfoldForWhoIsSignedInThere) {
  enter();
  tap("btn_google");
  EXPECT_TRUE(shows("@do_not_support"));
  EXPECT_FALSE(sees("google/btn_01"));
  desktop::replace("PlayGamePlugin.IsAuthenticated", desktop::returns(true));
  desktop::recordCalls();
  tap("btn_google");
  picture("lobby_store_services");
  tap("google/btn_01");
  EXPECT_EQ(desktop::heard("PlayGamePlugin.ShowAchievementsByUI").size(), 1u);
  tap("btn_google");
  EXPECT_FALSE(sees("google/btn_01"));
}

TEST_F(LobbyScreen, AStoresReviewSeesNoOffersChatOrMarks) {
  enter();
  lobbyState()._surveyInfo.resize(1);
  global()._versionServerType = VERSION_SERVER_TYPE::REVIEW;
  global().patch_review_hide = true;
  go(SCENE_CHANNEL);
  GUIhud::DestroyBaseHud();
  go(SCENE_LOBBY);
  tap("btn_menu");
  for (const char* thing : {"btn_banner_mall_default", "btn_chat", "btn_community", "btn_message/new"})
    EXPECT_FALSE(sees(thing)) << thing;
  picture("lobby_review");
}

TEST_F(LobbyScreen, ANewcomersOfferGoesWithTheTimeToBuyIt) {
  enter();
  billingState()._lstUrgencyPopupStore = {offerUntil(now() + 600), offerUntil(now() + 600, 2, true)};
  becomeNewcomer(5);
  refresh();
  EXPECT_TRUE(sees("btn_urgency_popup_store_newbie"));
  EXPECT_EQ(textOf("btn_urgency_popup_store_newbie/lb_time"), "00:00:05");
  pass(6);
  EXPECT_TRUE(sees("btn_urgency_popup_store")) << "the other offer goes on";
  EXPECT_FALSE(sees("btn_urgency_popup_store_newbie"));
}

TEST_F(LobbyScreen, TheMenuHasRoomForEveryShortcut) {
  enter();
  billingState()._lstUrgencyPopupStore = {offerUntil(now() + 600), offerUntil(now() + 600, 2, true)};
  becomeNewcomer(600);
  refresh();
  EXPECT_TRUE(sees("btn_urgency_popup_store_newbie"));
  EXPECT_FALSE(sees("btn_urgency_popup_store"));
  tap("btn_menu");
  for (const char* last : {"btn_oddranking", "btn_worldrun", "btn_urgent_popup"}) EXPECT_TRUE(canTap(last));
  EXPECT_NE(textOf("btn_urgent_popup/lb_time"), "");
  picture("lobby_menu");

  oddSeason().OddRankingSchedule.runEndTime = now() - 1;
  oddSeason().UserOddRankingInfo.group = -1;
  refresh();
  EXPECT_EQ(textOf("btn_oddranking/Label"), text::of("compute_odd_ranking"));
  tap("btn_oddranking");
  EXPECT_TRUE(shows("@non_group_alert_desc"));
}

TEST_F(LobbyScreen, TheSideFoldsAwayAndTellsOfAGroupOnce) {
  enter();
  tap("btn_open_close");
  EXPECT_FALSE(sees("btn_message"));
  tap("btn_open_close");
  EXPECT_TRUE(canTap("btn_message"));

  remembered::oddRankGroupNote.set(1);
  refresh();
  waitFor("@lobby_odd_rank_group");
  pass(4);
  refresh();
  EXPECT_FALSE(shows("@lobby_odd_rank_group"));
}

TEST_F(LobbyScreen, ANoteThatWasCutShortByLeavingHasItsSizeNextTime) {
  enter();
  lobbyState()._isReceiveWaitReward = true;
  refresh();
  const engine::Object& note = the("btn_message/message_tooltip");
  GUIlobby::current()->ShowPackageAlert();
  pass(1);
  ASSERT_EQ(note.scale().x, 1);
  waitUntil([&] { return note.scale().x < 1; });
  go(SCENE_CHANNEL);
  go(SCENE_LOBBY);
  EXPECT_TRUE(shows("@mailbox_wait_reward_exist"));
  EXPECT_EQ(note.scale().x, 1);
}

TEST_F(LobbyScreen, DecorationsChangeTheSceneAndThePin) {
  enter();
  auto& ids = global().ownRecords().EquipInfo.decoEquipInfo.ids;
  ids[Define::DECO_TYPE::BACKGROUND - 1] = 2;
  ids[Define::DECO_TYPE::PIN_BUTTON - 1] = 3;
  refresh();
  EXPECT_FALSE(sees("character_info/pivot"));
  EXPECT_TRUE(canTap("lobby_illust_bg_info/pivot"));
  EXPECT_TRUE(canTap("pin_button"));
  picture("lobby_decorated");
  ids = {};
  refresh();
  EXPECT_TRUE(canTap("character_info/pivot"));
}

TEST_F(LobbyScreen, ThePassAsksOnceForTheNextWhenItEnds) {
  enter();
  duelistPass().UserDuelistScheduleInfo.endTime = now() + 60;
  matchMaking().isDuelistPassStartGame = true;
  P_GC_REFRESH_DUELIST_INFO risen;
  risen.userDuelistInfo = {.level = 5, .point = 20, .groupID = 1};
  player().send(risen);
  pass(0.3);
  EXPECT_TRUE(shows("@duelist_pass_reset_time"));
  EXPECT_TRUE(sees("eff_level_up/star_1"));
  picture("lobby_pass");
  const size_t asked = servers().heard<P_CG_REFRESH_DUELIST_INFO>().size();
  TimeManager::SetUTCStandard(now() + 61);
  waitFor("@duelist_pass_reset_alert_desc");
  pass(2);
  EXPECT_EQ(servers().heard<P_CG_REFRESH_DUELIST_INFO>().size(), asked + 1);
}

// At midnight much else changes, too, and has the lobby drawn anew.
TEST_F(LobbyScreen, ThePassIsFollowedByTheNextWhateverElseEndsWithIt) {
  enter();
  const int64_t end = now() + 2;
  servers().replace([end, isLate = std::make_shared<bool>(true)](servers::Player& player,
                                                                 const P_CG_REFRESH_DUELIST_SCHEDULE&) {
    P_GC_REFRESH_DUELIST_SCHEDULE reply;
    reply.endTime = std::exchange(*isLate, false) ? end : end + TimeManager::DAY_SEC;
    player.send(reply);
  });
  duelistPass().UserDuelistScheduleInfo.endTime = end;
  while (now() <= end + 1) {
    GUIlobby::current()->Refresh();
    frame();
  }
  EXPECT_TRUE(shows("@duelist_pass_reset_alert_desc"));
  pass(6);
  EXPECT_TRUE(sees("btn_pass_lv"));
}

TEST_F(LobbyScreen, TheWayToPlayTellsWhatIsOn) {
  enter();
  auto& guild = GuildManager::instance();
  guild._ownerGuildInfo.emplace();
  guild._guildSchedule.emplace();
  guild._guildSchedule->thisWeekStartTime = now() - 10;
  guild._guildSchedule->thisWeekEndTime = now() + 9000;
  global().ownRecords().UserMembershipInfo.classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R;
  global().ownRecords().WalletInfo.event_cash = 5;
  missionBets().MissionBettingSchedule.startTime = now() - 1;
  missionBets().MissionBettingSchedule.endTime = now() + 600;
  refresh();
  for (const char* thing : {"guild_match_open", "rizoduv_bid", "btn_class/icon", "SPECIAL_SHOP_LOBBY_BUTTON"})
    EXPECT_TRUE(sees(thing)) << thing;
  EXPECT_FALSE(sees("ico_vip"));
  EXPECT_THAT(betting::slotsUntil(0).LimitedSlotId, testing::ElementsAre(5, 6, 7, 8));
  picture("lobby_guild_day");

  WebDataManager::instance()._lstEventShopBuyInfo = {{.productID = 151, .buyCount = 2}};
  lpBurning().LpBurningSchedule = {._startTime1st = now() - 1, ._endTime1st = now() + 600};
  global().ownRecords().WalletInfo.vey_value = -1;
  refresh();
  EXPECT_TRUE(canTap("btn_lp_burning") && canTap("btn_rizoduv_free"));
  EXPECT_FALSE(sees("btn_game_start") || sees("my_vey") || sees("SPECIAL_SHOP_LOBBY_BUTTON"));
  picture("lobby_burning");

  InterleagueManager& war = InterleagueManager::instance();
  war._warMode = war_mode::MATCHUP_ARENA;
  war._warSeasonInfo.state = war_state::start;
  waitFor("@matchup_arena_lobby_button");
  EXPECT_FALSE(sees("btn_lp_burning"));
  picture("lobby_war");
}

TEST_F(LobbyScreen, TheBestDamagesRewardIsTold) {
  enter();
  P_GC_USER_DAMAGE_LADDER_REWARD reward;
  reward.season = 1;
  reward.rank = 2;
  EXPECT_EQ(hub::resultOf(reward).value().arg.rewardItem[0].reward_iteminfo_value, 60);
  reward.rank = 131;
  reward.score = 6'000'000;
  EXPECT_EQ(hub::resultOf(reward).value().arg.rank, -1);
  EXPECT_EQ(hub::resultOf(reward).value().arg.rewardItem[0].reward_iteminfo_value, 5000);
  reward.score = 1;
  EXPECT_FALSE(hub::resultOf(reward));
}

TEST_F(LobbyScreen, AGamblerLevelWithARewardAmongThoseGainedIsTold) {
  enter();
  const std::string before = textOf("season_lv/btn_seson_lv/table/lb_lv");
  global().SetAutoMatch(true);
  servers::gainSeasonExperience(player(), 300);
  refresh();
  pass(1);
  EXPECT_EQ(popups(), 0) << "a series of matches goes on";
  global().SetAutoMatch(false);
  refresh();
  waitFor("@gambler_LV_reward_Ok");
  EXPECT_NE(textOf("season_lv/btn_seson_lv/table/lb_lv"), before);
  back();
  pass(0.6);
  picture("lobby_gambler_level");
  EXPECT_TRUE(sees("season_lv/eff_level_up"));
  tap("btn_seson_lv");
  picture("gambler_last_but_one");
  EXPECT_TRUE(shows("10%")) << "on the way to the last level";
}

TEST_F(LobbyScreen, TheHudFollowsTheWalletAndItsScreen) {
  enter();
  global().ownRecords().WalletInfo.cash_value = 1'234'000;
  global().ownRecords().WalletInfo.cash_p_value = 567;
  GUIhud::UpdateBaseHud();
  EXPECT_EQ(textOf("diamond/cell"), "1,234,567");

  GUIhud& hud = *GUIhud::current();
  for (const auto& [latency, bars] : {std::pair(0, "04"), {200, "03"}, {5000, "01"}}) {
    hud.UpdateLatency(latency);
    EXPECT_THAT(the("ping").get<widget::Sprite>()->name(), testing::EndsWith(bars)) << latency;
  }
  showPurses()(Purses::medals);
  EXPECT_TRUE(sees("medal_silver/cell") && !sees("gold/cell"));
  showPurses()(Purses::anguish);
  tap("anguish/btn_reward");
  EXPECT_TRUE(shows("@going_to_craft_desc"));
  back();
  showPurses()(Purses::blockPieces);
  EXPECT_TRUE(sees("block_piece/cell") && sees("gold/cell") && !sees("anguish/cell"));
  showPurses()(Purses::usual);

  hud.SetGuildNotice("first");
  pass(3);
  hud.SetGuildNotice("second");
  pass(3);
  EXPECT_TRUE(shows(text::of("hud_guild_notice", "second")));
  pass(3);
  EXPECT_FALSE(shows(text::of("hud_guild_notice", "second")));
}

TEST_F(LobbyScreen, AHiddenHudKeepsUpWithTheWalletAndTheChat) {
  enter();
  GUIhud::SetActiveHUD(false);
  go(SCENE_CHANNEL);
  EXPECT_FALSE(sees("gold/cell"));
  global().ownRecords().WalletInfo.gold_value = 4321;
  publish(EVENT_BASE_HUD_UPDATE{});
  GUIhud::UpdateHudChat("Anyone for a match?");
  GUIhud::UpdateHudGuildChat("Raid at eight");
  GUIhud::SetActiveHUD(true);
  pass(0.5);
  EXPECT_EQ(textOf("gold/cell"), "4,321");
  EXPECT_TRUE(shows("Anyone for a match?"));
  picture("hud_with_chat");
  pass(8);
  EXPECT_FALSE(shows("Raid at eight"));
  EXPECT_FALSE(shows("Anyone for a match?"));
  EXPECT_FALSE(sees("Backgorund/band"));
}

TEST_F(LobbyScreen, OnlyAnAccountWithoutAnyCharacterIsDisconnected) {
  enter();
  USER_ITEM_CHARACTER& worn = global().ownRecords().EquipInfo.character;
  worn.seq = 0;
  refresh();
  pass(0.5);
  EXPECT_TRUE(net::isConnected());
  EXPECT_NE(inventory().GetCharacter(worn.seq, false), nullptr) << "another one is worn";
  EXPECT_EQ(player().equip.character.seq, worn.seq);
  while (!inventory()._characterList.empty())
    inventory().RemoveCharacter(inventory()._characterList.begin()->first);
  expectError("SetCharacter Failed");
  refresh();
  EXPECT_FALSE(net::isConnected());
  EXPECT_TRUE(connection()._showDisconnectPopup);
}

TEST_F(LobbyScreen, TheLevelsGaugeAndTheRankingsBadge) {
  enter();
  const int64_t floor = tables().UserLevelToExp(2), span = tables().UserLevelToExp(3) - floor;
  for (const auto& [exp, ratio] :
       {std::pair<int64_t, std::optional<double>>{floor + 1, 0}, {floor + span / 2, 0.5}, {INT64_MAX, {}}}) {
    global().ownRecords().OwnerInfo.exp = exp;
    EXPECT_EQ(hub::experienceRatio(), ratio) << exp;
  }

  USER_GAME_RECORD& record = global().ownRecords().gameRecordInfo;
  record.ladderType = Define::LADDER_TYPE_NORMAL;
  record.ladderPlayCount = 3;
  EXPECT_EQ(hub::rankingBadge(), "Placing 3/5");
  EXPECT_EQ(ladder::whyNotVeyMall().key, "cannot_use_rizoduv");
  record.ladderPlayCount = 5;
  ladderUsers()._myRank = -1;
  EXPECT_EQ(hub::rankingBadge(), std::nullopt);
  ladderUsers()._myRank = 1;
  record.ladder_grade = 7;
  record.ladder_point = 300;
  EXPECT_EQ(hub::rankingBadge(), text::of("group_grade_7") + "-2");
  record.ladder_grade = 1;
  EXPECT_EQ(hub::rankingBadge(), text::of("group_grade_1"));
}

TEST_F(LobbyScreen, KeysThatTheServerHasNotRechargedYetAreAskedForNowAndThen) {
  start();
  TimeManager::AddTestAddTime(TimeManager::DAY_SEC);
  pass(15);
  EXPECT_EQ(servers().heard<P_CG_PLAYBOX_KEY_REFRESH>().size(), 2u);
}

TEST_F(LobbyScreen, TheHoardersLobbyIsRefreshedOnceForManyRequests) {
  account = servers::AccountKind::hoarder;
  enter();
  int refreshes = 0;
  lobbyFeeds().canAds = [&](int32_t type) {
    refreshes += type == ADVERTISING_TYPE::AD_TYPE_GACHAMALL;
    return false;
  };
  for (int i = 0; i < 3; ++i) GUIlobby::current()->Refresh();
  frame();
  frame();
  EXPECT_EQ(refreshes, 1);
  lobbyFeeds().canAds = [](int32_t) { return false; };
}

// The malls are asked for last, and again whenever they change.
TEST_F(LobbyScreen, TheShopIsMarkedWhenTheMallsCome) {
  enter();
  lobbyFeeds().canAds = [](int32_t) { return false; };
  global().ownRecords().privilegeInfo.vip_exp = -1;  // no grade, no free draws
  const auto& items = inventory()._otherItemList;
  while (!items.empty()) inventory().RemoveOtherItem(items.begin()->first);  // no prize can be paid with them
  const auto* ticket = data::firstWhere(tables()._lstGachaTicketInfo, [](const GACHA_TICKET_INFO& row) {
    return row.gachaType <= 2 &&
           allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA, row.gachaType, row.gachaID);
  });
  ASSERT_TRUE(ticket);
  tickets().gacha = {{.gachaType = ticket->gachaType, .gachaID = ticket->gachaID, .ticketCount = 1}};
  const auto malls = std::exchange(allMall()._lstMallInfo, {});
  refresh();
  EXPECT_FALSE(sees("btn_shop/new"));
  allMall()._lstMallInfo = malls;
  allMall().loaded();
  pass(0.2);
  EXPECT_TRUE(sees("btn_shop/new"));
}

TEST(HubRules, ASeasonsLastRoundHasAPopupOfItsOwn) {
  constexpr int32_t none = PopupType::NONE, round = PopupType::LAST_SEASON_RANKING,
                    season = PopupType::RANKING_SEASON_END;
  constexpr std::array<int32_t, 4> cases[] = {{0, 2, 5, season}, {0, 2, 4, round}, {0, 1, 4, season},
                                              {0, 1, 1, round},  {0, 1, 5, none},  {0, 2, 0, none},
                                              {0, 3, 1, none},   {1, 2, 5, none}};
  for (const auto& [success, ladder, number, popup] : cases) {
    P_GC_USE_RANK_REWARD_LADDER reward;
    reward.success = success;
    reward.ladderType = ladder;
    reward.round = number;
    reward.userMailInfo[4].itemValue = 9;
    reward.userMailInfo[4].message = std::string(100, 'x');
    const auto result = hub::resultOf(reward);
    EXPECT_EQ(result ? result->popupType : none, popup) << ladder << ' ' << number;
    if (result) EXPECT_EQ(result->arg.rewardItem[4].reward_iteminfo_value, 9);
  }
}

using servers::AccountKind;

struct BagOf : Playing, testing::WithParamInterface<AccountKind> {
  BagOf() { account = GetParam(); }
};

TEST_P(BagOf, LeadsToScreensThatCanBeLeft) {
  for (int greetings = 0; greetings < 3 && !canTap("btn_inventory"); ++greetings) tapAt({640, 360});
  for (const auto& [button, screen] : {std::pair("btn_skillcard", SCENE_SKILL),
                                       {"btn_character", SCENE_CHARACTER},
                                       {"btn_dice", SCENE_DICE},
                                       {"btn_goods", SCENE_GOODS}}) {
    if (util::IsUserLevelLocked(screen)) continue;
    tap("btn_inventory");
    tap(std::string("menu_left/") + button);
    waitUntil([&] { return scene() == screen; });
    for (int step = 0; step < 5 && scene() != SCENE_LOBBY; ++step) {  // a guide may lie over it
      back();
      pass(1);
    }
    ASSERT_EQ(scene(), SCENE_LOBBY) << button;
  }
}

INSTANTIATE_TEST_SUITE_P(Accounts, BagOf,
                         testing::Values(AccountKind::sample, AccountKind::returning, AccountKind::hoarder,
                                         AccountKind::newPlayer));

}  // namespace
