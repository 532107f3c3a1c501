#include <map>

#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/lead_to.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/play_type_category.h"
#include "data/records/rows_channel.h"
#include "data/tables/data_manager.h"
#include "lobby/burning/burning.h"
#include "match/core/ingame_main.h"
#include "match/entry/match_making.h"
#include "missions/tenten/tenten.h"
#include "net/messages/hardcore.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/rankings.h"
#include "net/messages/trial.h"
#include "servers/match/hosted_match.h"
#include "servers/national_war.h"
#include "servers/stamps.h"
#include "servers/tournament.h"
#include "testing/match_end.h"
#include "testing/sign_in.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_base.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"
#include "widgets/progress_bar.h"

namespace {

using Type = Define::PLAY_TYPE;
using Cause = Define::MatchingNoticeCause;

struct Channels : Playing {
  void search(int32_t playType) {
    go(SCENE_CHANNEL);
    NetworkProcess::Send_CG_AUTO_MATCH(playType, 1);
    open(PopupType::COMMON_MATCH);
  }
  void searchInVain(int32_t playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE) {
    servers().replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
    search(playType);
  }
  void notice(int32_t cause) {
    P_GC_MATCHING_NOTICE message;
    message.cause = cause;
    player().send(message);
  }
  ingame_main& awaitMatch() {
    const auto match = [this] { return world().findComponent<ingame_main>(); };
    waitUntil([&] { return match() && match()->_remainedCycle > 0; }, 30);
    return *match();
  }
  void playToTheResult() {
    awaitMatch().OnAutoPlay(true);
    const auto isOver = [this] {
      world().time.scale = 20;
      return world().findComponent<ingame_main>()->_isGameEnd;
    };
    ASSERT_TRUE(passUntil(isOver, 600));
    world().time.scale = 1;
  }
};

TEST_F(Channels, ShowWhereThePlayerStandsAndLeadBack) {
  global().ownRecords().OwnerInfo.guildSeq = 0;
  global().ownRecords().gameRecordInfo.ladder_point = 1234;
  global().ownRecords().gameRecordInfo.ladder_grade = 7;
  go(SCENE_CHANNEL);
  pass(1);
  picture("channels");
  EXPECT_EQ(textOf("Lp_info/money"), "1,234");
  EXPECT_EQ(textOf("grade_name"), text::of("group_grade_7"));
  EXPECT_TRUE(sees("silver/emblem"));
  EXPECT_TRUE(shows("@hardecore_open_time"));
  tap("btn_04");
  EXPECT_TRUE(shows("@Guild_Guide_Popup1"));
  tap("OK");
  back();
  EXPECT_EQ(scene(), SCENE_LOBBY);

  global().ownRecords().gameRecordInfo.ladderPlayCount = 4;
  go(SCENE_CHANNEL);
  pass(1);
  picture("channels_placement");
  EXPECT_TRUE(shows(text::of("rank_batch_play", 4, 5, "10M")));
  EXPECT_TRUE(sees("placement/emblem"));
  EXPECT_FALSE(sees("btn_hardcore"));
}

TEST_F(Channels, LeadIntoAMatchOnceItIsFound) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  waitUntil([] { return global()._nextScene == SCENE_GAME; });
  leadTo(SCENE_LOBBY);
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(Channels, AreNotLeftLockedByARefusal) {
  servers().refuse<P_CG_USER_HARDCORE_EQUIP_INFO>(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  go(SCENE_CHANNEL);
  pass(2);
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(Channels, HardcoreTakesLeaguePoints) {
  global().ownRecords().gameRecordInfo.ladder_point = 99;
  go(SCENE_CHANNEL);
  tap("btn_hardcore");
  EXPECT_TRUE(shows("100 league points or more"));
}

TEST_F(Channels, ShowAnEventAndAnActiveHardcoreMode) {
  tenTen().customEventInfo.eventEndTime = now() + 600;
  go(SCENE_CHANNEL);
  pass(1);
  EXPECT_TRUE(sees("btn_03/ico_tenten"));
  EXPECT_FALSE(sees("eff_hardcore_bg"));
  hardcore().UserHardcoreInfo.actived = true;
  publish(EVENT_ACTIVE_HARDCORE_MODE{});
  EXPECT_TRUE(sees("eff_hardcore_bg"));
  picture("channels_hardcore");
}

struct LpBurningTime : Channels {
  // Without a war, the button shows the time of LP burning.
  void enter(int64_t lasts) {
    go(SCENE_CHANNEL);
    servers().replace("/middleware/war/get_war_info",
                      [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
    InterleagueManager& war = InterleagueManager::instance();
    war._warSeasonInfo.state = war_state::na;
    war._warTimeTable.clear();
    lpBurning().LpBurningSchedule = {
        ._startTime1st = now() + 5, ._endTime1st = now() + 5 + lasts, ._winLpRate = 200};
    waitFor("@LP_burn_prestart");
    waitFor("@LP_burn_start");
  }
};

TEST_F(LpBurningTime, ComesIsSwitchedAndGoes) {
  enter(20);
  lpBurning().UserLpBurningInfo._remainCount = 0;
  tap("btn_lp_ticket");
  EXPECT_TRUE(shows("@LP_burn_ticket_0"));
  picture("channels_burning_time");
  lpBurning().UserLpBurningInfo._remainCount = 3;
  tap("btn_lp_ticket");
  EXPECT_TRUE(shows("200%"));
  tap("OK");
  picture("channels_burning");
  EXPECT_FALSE(sees("btn_03"));
  tap("btn_giveup");
  tap("OK");
  EXPECT_EQ(textOf("btn_lp_ticket/label_num"), "2");
  waitUntil([this] { return !sees("btn_lp_ticket"); }, 25);
}

TEST_F(LpBurningTime, WhatEndsBehindAQuestionTakesNoTicket) {
  const auto sleep = [this](int64_t seconds) {
    const int64_t later = now() + seconds;
    servers().clock.set(later);
    TimeManager::SetUTCStandard(later);
  };
  enter(7200);
  lpBurning().UserLpBurningInfo._remainCount = 3;
  tap("btn_lp_ticket");
  tap("OK");
  tap("btn_giveup");
  sleep(1800);
  tap("OK");
  pass(1);
  EXPECT_EQ(textOf("btn_lp_ticket/label_num"), "2") << "it was over, and would have begun anew";
  tap("btn_lp_ticket");
  sleep(5400);
  tap("OK");
  EXPECT_TRUE(shows("@end_event_alert_desc"));
  EXPECT_EQ(servers().heard<P_CG_LP_BURNNING_TOGGLE>().size(), 1u);
}

TEST_F(Channels, TheNationalWarTakesTheLaddersPlaceAndLocksPractice) {
  go(SCENE_CHANNEL);
  auto& war = servers().state<servers::NationalWar>();
  war.mode = war_mode::MATCHUP_ARENA;
  war.enter(war_state::ready);
  waitFor("The arena opens in 00:09:");
  war.enter(war_state::start);
  go(SCENE_LOBBY);
  go(SCENE_CHANNEL);
  pass(1);
  picture("channels_war");
  EXPECT_EQ(textOf("btn_06/label"), text::of("war_matchup_arena"));
  EXPECT_FALSE(sees("btn_03"));
  EXPECT_TRUE(sees("btn_02/lock"));
  tap("btn_02");
  EXPECT_TRUE(shows("@do_not_enter_national_war"));
  tap("btn_06");
  EXPECT_TRUE(shows("@do_not_apply_matchup_preset"));
}

TEST_F(Channels, WarnWhoHasATournamentMatchSoon) {
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  cup.moveOn(cup.info.timestampForDoingMatchBegin - 50 - servers().clock.now());
  // Trials and stories are played one after the other, without a visit to the channels.
  constexpr std::pair<int32_t, const char*> ways[] = {{SCENE_CHANNEL, "btn_02"},
                                                      {SCENE_CHANNEL, "btn_03"},
                                                      {SCENE_CHALLENGE, "enter_level"},
                                                      {SCENE_STORYMODE_SUB, "btn_start"}};
  for (const auto& [place, button] : ways) {
    if (scene() != place) go(place);
    tap(button);
    EXPECT_TRUE(shows("@Tournament_40"));
    tap("Cancel");
    EXPECT_EQ(popups(), 0);
  }
}

TEST_F(Channels, OfferWhatCanBePlayedAlone) {
  auto& trials = global().ownRecords().TrialScheduleInfo;
  servers().delay<P_CG_REFRESH_TRIAL_SCHEDULE>(60);
  const auto season = std::exchange(trials, {});
  go(SCENE_CHANNEL);
  tap("btn_01");
  picture("single_modes");
  tap("main_story/btn");
  EXPECT_TRUE(shows("@toy_popup_nothing"));
  pass(3);
  trials = season;
  tap("main_story/btn");
  waitUntil([this] { return scene() == SCENE_CHALLENGE; });
  back();
  pass(1);
  tap("btn_01");
  tap("test_mode/btn");
  pass(1);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_TEST_SETTING));
  EXPECT_EQ(popups(), 1);
}

TEST_F(Channels, AShortcutPressesTheRankedButtonOnce) {
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::MODE_OPTION_POPUP);
  pass(2);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING));
  EXPECT_EQ(popups(), 1);
}

TEST_F(Channels, AnAutomaticMatchIsTriedAgainAFewTimes) {
  servers().replace(
      [this](servers::Player&, const P_CG_AUTO_MATCH&) { notice(Cause::MNC_MATCHING_BREAKED); });
  global().SetAutoMatch(true);
  go(SCENE_CHANNEL);
  pass(12);
  EXPECT_EQ(servers().heard<P_CG_AUTO_MATCH>().size(), 1u + 3);
  picture("series_given_up");
  EXPECT_EQ(popups(), 1) << "the player is told that the series is over";
  EXPECT_FALSE(global().IsAutoMatch());
}

TEST_F(Channels, ASeriesEndsWithTheWayToTheLobbyAndWithItsSearch) {
  servers::makeMember(player());
  const auto loseOne = [this] {
    global().SetAutoMatch(true);
    go(SCENE_CHANNEL);
    awaitMatch();
    pass(3);
    servers::HostedMatch::of(player())->GiveUp(player().id);
    waitUntil([this] { return sees("btn_lobby"); }, 60);
    pass(1.5);
  };
  loseOne();
  tap("@match_again");
  waitUntil([this] { return scene() == SCENE_CHANNEL; });
  EXPECT_TRUE(global().IsAutoMatch());
  tap("btn_cancel");
  pass(1);
  EXPECT_FALSE(shows("@channel_auto_matching"));
  go(SCENE_LOBBY);
  for (const bool byButton : {true, false}) {
    loseOne();
    byButton ? tap("btn_lobby") : back();
    waitUntil([this] { return scene() == SCENE_LOBBY; });
    pass(3);
    EXPECT_EQ(scene(), SCENE_LOBBY);
    EXPECT_FALSE(global().IsAutoMatch());
  }
}

TEST_F(Channels, ASeriesEndsWhenAWarTakesItsPlaceOrIsOver) {
  auto& war = servers().state<servers::NationalWar>();
  servers::makeMember(player());
  war.mode = war_mode::SINGLE;
  for (const int32_t next : {war_state::start, war_state::wait}) {
    go(SCENE_CHANNEL);
    tap(next == war_state::start ? "btn_03" : "btn_06");
    global().SetAutoMatch(true);
    tap("btn_start");
    awaitMatch();
    war.enter(next);
    pass(1);
    servers::HostedMatch::of(player())->GiveUp(player().id);
    waitUntil([this] { return sees("btn_lobby"); }, 60);
    pass(1.5);
    tap("@match_again");
    const size_t sought = servers().heard<P_CG_AUTO_MATCH>().size();
    waitFor("@automatch_kind_over");
    picture("series_kind_over");
    tap("btn_ok");
    pass(5);
    EXPECT_EQ(servers().heard<P_CG_AUTO_MATCH>().size(), sought);
    EXPECT_FALSE(global().IsAutoMatch());
  }
}

TEST_F(Channels, WhoLeavesTheirPartnerIsLedIntoNoOtherMatch) {
  search(Type::PLAY_TYPE_GRADE_TEAM_4);
  global().SetAutoMatch(true);
  awaitMatch();
  pass(3);
  servers::HostedMatch::of(player())->GiveUp(player().id);
  waitUntil([this] { return canTap("main/btn_exit"); }, 30);
  tap("main/btn_exit");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 30);
  pass(3);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_FALSE(global().IsAutoMatch());
}

TEST_F(Channels, ASearchThatTheServerRefusesEndsWithTheReason) {
  for (const bool isSeries : {false, true}) {
    searchInVain();
    global().SetAutoMatch(isSeries);
    notice(Cause::MNC_VEY_UNSUITABLE);
    pass(1);
    EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::COMMON_MATCH));
    EXPECT_FALSE(global().IsAutoMatch());
    picture("search_refused");
    tap("btn_ok");
    go(SCENE_LOBBY);
  }
}

// As when the stake of the found match leaves too little Vey for another request.
TEST_F(Channels, ARefusalThatComesWithAFoundMatchLeadsNobodyOutOfIt) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  waitFor("@matching_found");
  notice(Cause::MNC_VEY_UNSUITABLE);
  waitUntil([] { return global()._nextScene == SCENE_GAME; });
  notice(Cause::MNC_VEY_UNSUITABLE);
  awaitMatch();
}

TEST_F(Channels, PlayAgainLeadsStraightToTheNextMatch) {
  go(SCENE_CHANNEL);
  tap("btn_03");
  tap("btn_start");
  playToTheResult();
  waitFor("@match_again", 30);
  pass(3);
  tap("@match_again");
  picture("play_again");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_CHANNEL && popups() == 1; });
  tap("btn_start");
  awaitMatch();
  EXPECT_EQ(servers().heard<P_CG_AUTO_MATCH>().size(), 2u);
}

// Its result says that the war is over for the player.
TEST_F(Channels, PlayAgainAfterALostWarIsARankedMatch) {
  auto& war = servers().state<servers::NationalWar>();
  war.mode = war_mode::SINGLE;
  war.enter(war_state::start);
  go(SCENE_LOBBY);
  pass(1);
  go(SCENE_CHANNEL);
  tap("btn_06");
  tap("btn_start");
  awaitMatch();
  endMatch(*this, false);
  picture("war_lost");
  tap("@match_again");
  picture("play_again_after_war");
  EXPECT_TRUE(shows("@channel_ranked"));
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_CHANNEL && popups() == 1; }, 30);
  picture("after_the_war");
  EXPECT_TRUE(PlayTypeCategory::of(global().currentGradeType)->_isGrade);
  EXPECT_FALSE(PlayTypeCategory::of(global().currentGradeType)->isNationalWar);
  back();
  EXPECT_TRUE(canTap("btn_03"));
}

TEST_F(Channels, LostPointsAreSafeOnceTheServerHasSaidSo) {
  servers().refuse<P_CG_USE_RANK_SHIELD_LADDER>(PACKET_ERROR_CODE::ERROR_USE_RANK_SHIELD_LADDER);
  const int64_t points = player().record.ladder_point;
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  awaitMatch();
  endMatch(*this, false);
  picture("result_with_shield");
  EXPECT_TRUE(canTap("btn_lobby"));
  tap("btn_lp");
  tap("shield_button_buy");
  pass(0.5);
  picture("shield_refused");
  EXPECT_FALSE(shows("points are safe"));
  // Whoever left by another button meanwhile would never hear whether they are.
  servers().restore();
  servers().delay<P_CG_USE_RANK_SHIELD_LADDER>(4);
  tap("shield_button_buy");
  back();
  pass(0.5);
  EXPECT_EQ(scene(), SCENE_GAME);
  waitFor("points are safe");
  picture("shield_bought");
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_EQ(player().record.ladder_point, points);
}

TEST_F(Channels, WhoLeavesWithAShieldIsToldInTheLobby) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  awaitMatch().GiveUp(true);
  waitFor("points are safe", 30);
  picture("left_with_shield");
}

TEST_F(Channels, AQuickStartIsTheLastMatchOnceMoreUntilAnotherIsChosen) {
  const auto playAgain = [this] {
    lobbyState()._QuickMatch = {Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3, 2};
    go(SCENE_CHANNEL);
  };
  playAgain();
  tap("btn_start");
  EXPECT_EQ(global().RoomInfo.playType, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3);
  EXPECT_EQ(global().RoomInfo.mapID, 2);
  go(SCENE_LOBBY);
  playAgain();
  tap("btn_map_setting");
  tap("Grid/map_3");
  tap("btn_ok");
  tap("btn_start");
  EXPECT_EQ(global().RoomInfo.playType, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  EXPECT_EQ(global().RoomInfo.mapID, 3);
}

TEST_F(Channels, NameAFeeForEveryKindOfMatch) {
  for (int32_t playType = 0; playType < Type::PLAY_TYPE_TERMINATE; ++playType) {
    const PlayTypeCategory* kind = PlayTypeCategory::of(playType);
    if (!kind || kind->isNone) continue;
    const CHANNEL_GRADE_INFO* row = tables().GetChannelGradeInfo(playType);
    EXPECT_TRUE(row && row->bettingPrice[0] > 0 && row->maxuser == kind->maxUserCount) << playType;
  }
}

struct KoreanChannels : Channels {
  KoreanChannels() { language = "kr"; }
};

TEST_F(KoreanChannels, LeadIntoAWaitingRoom) {
  go(SCENE_CHANNEL);
  pass(1);
  picture("channels_korean");
  tap("btn_02");
  tap("btn_start");
  tap("btn_friend");
  picture("room_korean");
  EXPECT_EQ(scene(), SCENE_ROOM);
  EXPECT_TRUE(shows("@room_invite_friend"));
}

// --- the search

TEST_F(Channels, ASearchCountsItsTimeAndIsCancelled) {
  searchInVain();
  EXPECT_EQ(textOf("Estimatedtime/time"), "00:01:00");
  P_GC_WAIT_MATCH_TIME estimate;
  estimate.waitMatchTiemSec = 12;
  player().send(estimate);
  waitFor("00:00:03");
  picture("matching");
  EXPECT_EQ(textOf("Estimatedtime/time"), "00:00:12");
  tapAt({20, 300});
  EXPECT_EQ(popups(), 1);
  global().SetAutoMatch(true);
  tap("btn_cancel");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(servers().heard<P_CG_LEAVE_MATCH>().size(), 1u);
  EXPECT_FALSE(global().IsAutoMatch());
  EXPECT_EQ(SoundManager::GetSound(true).LastInfo().soundName, "Sound/BGM_Lobby");
  EXPECT_TRUE(canTap("btn_03"));
}

TEST_F(Channels, WhoHasCancelledASearchGoesOnAtOnce) {
  servers().delay<P_CG_LEAVE_MATCH>(2);
  searchInVain();
  tap("btn_cancel");
  waitUntil([this] { return popups() == 0; });
  pass(0.1);
  EXPECT_TRUE(canTap("btn_03"));
}

TEST_F(Channels, ASearchIsCancelledOnceWhenThePlayerIsNeededElsewhere) {
  searchInVain();
  NetworkProcess::CancelMatch();
  NetworkProcess::CancelMatch();
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_LEAVE_MATCH>().size(), 1u);
  waitUntil([this] { return popups() == 0; });
}

TEST_F(Channels, ACancelThatComesTooLateLeadsIntoTheMatch) {
  servers().delay<P_CG_LEAVE_MATCH>(3);
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  tap("btn_cancel");
  awaitMatch();
  pass(40);
  EXPECT_TRUE(net::isConnected());
  EXPECT_EQ(scene(), SCENE_GAME);
}

TEST_F(Channels, AMatchThatComesAfterItsSearchWasCancelledIsPlayed) {
  servers().replace(
      [this](servers::Player&, const P_CG_LEAVE_MATCH&) { notice(Cause::MNC_LEAVE_MATCH_SCENE); });
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  tap("btn_cancel");
  EXPECT_EQ(popups(), 0);
  go(SCENE_SHOP);
  awaitMatch();
  EXPECT_FALSE(global().IsLockPacket());
}

TEST_F(Channels, ABeginnersGaugeGrowsWhileWaitingUnlessItIsLocked) {
  USER_GAME_RECORD& record = global().ownRecords().gameRecordInfo;
  record.ladderType = Define::LADDER_TYPE_NEWBIE;
  record.guageValue = 24;
  searchInVain();
  EXPECT_EQ(textOf("lb_percent"), "40%");
  waitFor("50%");
  tap("btn_info");
  picture("matching_beginner");
  tap("box_bg");
  tap("arrow");
  picture("matching_beginners_reward");
  EXPECT_TRUE(shows("@mission_shortcut_fail_alert"));
  EXPECT_EQ(popups(), 2) << "the search would go on unseen";
  notice(Cause::MNC_LEAVE_MATCH_SCENE);
  pass(1);
  EXPECT_EQ(popups(), 0);

  record.guageLimitTime = now() + 600;
  open(PopupType::COMMON_MATCH);
  pass(3);
  EXPECT_EQ(textOf("lb_percent"), text::of("matching_gauge_locked", "1h"));
  EXPECT_EQ(the("gage/gage_back").get<widget::ProgressBar>()->value(), 0);
}

struct ToTheEnd : Channels, testing::WithParamInterface<std::pair<int32_t, size_t>> {};

TEST_P(ToTheEnd, AMatchIsFoundAndReturnsToTheLobbyWithItsResult) {
  const auto [playType, seats] = GetParam();
  const int64_t vey = global().WalletInfo.vey_value, exp = player().userInfo.exp;
  search(playType);
  waitFor("@matching_found");
  pass(0.4);
  picture("matching_found");
  EXPECT_FALSE(sees("btn_cancel"));
  EXPECT_EQ(awaitMatch()._players.size(), seats);
  playToTheResult();
  waitUntil([this] { return sees("btn_lobby"); }, 30);
  pass(4);
  picture("result_" + std::to_string(playType));
  if (!PlayTypeCategory::of(playType)->isFree) {
    EXPECT_EQ(textOf("text_money"), StringManager::GetStringFromMoney(player().wallet.vey_value - vey, true));
    EXPECT_TRUE(shows("+" + std::to_string(player().userInfo.exp - exp) + " EXP"));
  }
  tapAt({30, 300});
  waitUntil([this] { return scene() == SCENE_LOBBY && !global().IsLockPacket(); });
  EXPECT_GT(player().userInfo.exp, exp);
  EXPECT_EQ(global().WalletInfo.vey_value, player().wallet.vey_value);
  EXPECT_EQ(global().gameRecordInfo.ladder_point, player().record.ladder_point);
  EXPECT_EQ(global().WalletInfo.vey_value == vey, PlayTypeCategory::of(playType)->isFree);
}
INSTANTIATE_TEST_SUITE_P(Channels, ToTheEnd,
                         testing::Values(std::pair(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 2),
                                         std::pair(Type::PLAY_TYPE_FREE_INDIVIDUAL_4, 4),
                                         std::pair(Type::PLAY_TYPE_GRADE_TEAM_4_ROOKIE, 4)));

TEST_F(Channels, AShortcutDoesNotLeaveAMatch) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  awaitMatch();
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::SKILLCARD_EQUIP);
  EXPECT_TRUE(shows("@mission_shortcut_fail_alert"));
  pass(1);
  EXPECT_EQ(scene(), SCENE_GAME);
}

TEST_F(Channels, LeavingAMatchReturnsToTheLobby) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  awaitMatch().GiveUp(false);
  waitUntil([this] { return scene() == SCENE_LOBBY && !global().IsLockPacket(); }, 30);
  EXPECT_FALSE(servers::HostedMatch::of(player()));
}

struct Newcomer : Channels {
  Newcomer() { account = servers::AccountKind::newPlayer; }
};

TEST_F(Newcomer, FindsTheWayIntoAMatchAndBackByTapsAlone) {
  pass(2);
  picture("new_1_lobby");
  while (popups() > 0) back();
  const int64_t vey = global().WalletInfo.vey_value;
  tap("btn_game_start");
  pass(1);
  picture("new_2_channels");
  tap("btn_03");
  pass(0.5);
  picture("new_3_setting");
  tap("btn_start");
  pass(1);
  picture("new_4_search");
  EXPECT_EQ(textOf("Estimatedtime/time"), "00:00:03");
  waitUntil([] { return global()._nextScene == SCENE_GAME; });
  frame();
  picture("new_5_loading");
  playToTheResult();
  EXPECT_FALSE(sees("btn_diamond"));
  waitFor("@match_again", 30);
  pass(3);
  picture("new_6_result");
  tapAt({30, 300});
  waitUntil([this] { return scene() == SCENE_LOBBY && !global().IsLockPacket(); });
  pass(2);
  while (popups() > 0) back();
  pass(1);
  picture("new_7_lobby");
  EXPECT_TRUE(shows(text::of("Time_Capsule27", 1, 5)));
  EXPECT_NE(global().WalletInfo.vey_value, vey);
  EXPECT_TRUE(shows(StringManager::GetStringFromMoney(player().wallet.vey_value)));
  EXPECT_EQ(textOf("gold/cell"), StringManager::GetStringThousandMarking(player().wallet.gold_value));
}

TEST_F(Newcomer, IsToldWhyEachLockedModeIsClosed) {
  go(SCENE_CHANNEL);
  pass(1);
  tap("no_hardcore");
  waitFor(text::of("hardcore_locked", 5));
  picture("new_hardcore_locked");
  pass(2);
  tap("btn_04");
  waitFor("@cannot_guild_match");
  pass(2);
  tap("btn_05");
  pass(0.5);
  picture("new_raid_locked");
}

TEST_F(Newcomer, ReadsWhatRankedMatchesAreAbout) {
  go(SCENE_CHANNEL);
  tap("btn_03/btn_guide");
  pass(1);
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::RANK_GUIDE));
}

TEST_F(Channels, ACancelThatTheMatchOvertakesLeavesNoLock) {
  servers().delay<P_CG_AUTO_MATCH>(2);
  servers().delay<P_CG_LEAVE_MATCH>(5);
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  NetworkProcess::Send_CG_LEAVE_MATCH();
  awaitMatch();
  waitUntil([] { return !global().IsLockPacket(); });
}

TEST_F(Channels, ACancelThatIsNeverAnsweredLeavesThePlayerInTheMatch) {
  servers().delay<P_CG_AUTO_MATCH>(2);
  servers().delay<P_CG_LEAVE_MATCH>(servers::Servers::forever);
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  NetworkProcess::Send_CG_LEAVE_MATCH();
  awaitMatch();
  EXPECT_FALSE(global().IsLockPacket());
  pass(40);
  EXPECT_TRUE(net::isConnected());
  EXPECT_EQ(scene(), SCENE_GAME);
}

TEST_F(Channels, ASilentServerIsToldOfAndTheGameGoesOn) {
  servers().delay<P_CG_LEAVE_MATCH>(servers::Servers::forever);
  go(SCENE_CHANNEL);
  NetworkProcess::Send_CG_LEAVE_MATCH();
  pass(29);
  EXPECT_TRUE(global().IsLockPacket());
  waitFor("@web_not_reached");
  pass(0.5);
  picture("channels_silence");
  tap("btn_ok");
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_TRUE(net::isConnected());
}

// --- a lost connection

struct ChannelsCutOff : Channels {
  ChannelsCutOff() { logsIn = false; }
  void SetUp() override {
    Playing::SetUp();
    signIn(*this);
    awaitLobby();
  }
  void awaitLobby() {
    waitUntil([this] { return scene() == SCENE_LOBBY && net::isConnected() && !global().IsLockPacket(); },
              40);
    pass(1);
  }
  void cut(std::string_view pictureName) {
    servers().cut();
    waitFor(connectionLost, 20);
    pass(2);
    picture(pictureName);
    tap("OK");
  }
  // The seat has been kept.
  void cutAndResume(std::string_view pictureName) {
    cut(pictureName);
    waitFor("@match_reconnected", 40);
    waitUntil([this] { return !servers().heard<P_CG_FINISH_TURN>().empty(); }, 60);
  }
  void cutAndComeBack(std::string_view pictureName) {
    cut(pictureName);
    waitUntil([this] { return servers().heard<P_CG_LOGIN>().size() == 2; }, 40);
    awaitLobby();
    servers().restore();
    search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
    awaitMatch();
  }
};

TEST_F(ChannelsCutOff, WhileSearching) {
  searchInVain();
  cutAndComeBack("cut_while_searching");
}

TEST_F(ChannelsCutOff, InTheWaitingRoom) {
  go(SCENE_CHANNEL);
  tap("btn_02");
  tap("btn_start");
  tap("btn_friend");
  cutAndComeBack("cut_in_the_room");
}

TEST_F(ChannelsCutOff, WhenTheMatchIsFound) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  waitFor("@matching_found");
  cutAndResume("cut_when_found");
}

TEST_F(ChannelsCutOff, OnTheWayToTheBoard) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  waitUntil([] { return global()._nextScene == SCENE_GAME; });
  cutAndResume("cut_on_the_way");
}

TEST_F(ChannelsCutOff, WhileTheBoardIsLoaded) {
  search(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE);
  waitUntil([this] { return scene() == SCENE_GAME; });
  cutAndResume("cut_while_loading");
}

TEST_F(Channels, AreLeftOutOfTheWayBackWhileTheyAreLocked) {
  go(SCENE_CHANNEL);
  go(SCENE_CHALLENGE);
  pass(1);
  global().ownRecords().EquipInfo.skillList.skillList[3] = {};
  back();
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

}  // namespace
