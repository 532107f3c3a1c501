// What the player finds known, whichever way they came, and however long they have stayed.
#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "items/owned/mailbox.h"
#include "lobby/burning/burning.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "match/entry/match_making.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mail.h"
#include "net/messages/membership.h"
#include "net/messages/mini_games.h"
#include "net/messages/offers.h"
#include "net/messages/packet_ids.h"
#include "net/messages/season_pass.h"
#include "net/messages/tournament.h"
#include "net/messages/tournament_betting.h"
#include "rules/alert_marks.h"
#include "rules/match_settings.h"
#include "rules/skill_card_rules.h"
#include "rules/stamp_rules.h"
#include "servers/stamps.h"
#include "testing/playing.h"
#include "testing/shown_popups.h"
#include "tournament/betting/betting_state.h"
#include "ui/membership_point_box.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "widgets/make.h"

namespace {

using servers::DailyStamps;
using servers::Membership;

struct KnownRecords : Playing {
  // Counts all requests of this type that the server has heard so far. Where earlier play may have
  // sent some, a test takes the number beforehand and compares.
  template <class Request>
  size_t asked() {
    return servers().heard<Request>().size();
  }
};

TEST_F(KnownRecords, AFullWeeksCardIsFollowedByAnEmptyOne) {
  servers().state<servers::DailyLife>().isOn = true;
  USER_WEEK_STAMP_INFO& card = player().state<DailyStamps>().week;
  // Seven stamps fill the card, the last was given a second ago, so today's is taken, and the card
  // ends in 30 seconds. The ten seconds passed after the restart leave time to see it full, and
  // the wait of up to 40 seconds below covers its end.
  card.stampCount = 7;
  card.stampTime = now() - 1;
  card.resetNextTime = now() + 30;
  restart();
  pass(10);
  while (popups() > 0) back();
  EXPECT_FALSE(ExtensionDefine::CanReceive(stamps().userWeekStampInfo));
  open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = int32_t(Define::USER_GUIDE_POPUP::STAMP)});
  pass(0.6);
  tap("btn_Normal_Stamp");
  EXPECT_TRUE(sees("ITEM_STAMP_07/Pivot/ico_stamp"));
  waitFor("@Attend_check_alert", 40);
  pass(4);
  EXPECT_FALSE(sees("ITEM_STAMP_07/Pivot/ico_stamp"));
  picture("next_weeks_card");
  tap("box_7day/Check");
  pass(1);
  picture("next_weeks_first_stamp");
  // The new card starts over: the count goes from 7 to 1, not to 8.
  EXPECT_EQ(stamps().userWeekStampInfo.stampCount, 1);
  back();
  open({.popupType = PopupType::USER_GUIDE_POPUP, .arg = int32_t(Define::USER_GUIDE_POPUP::STAMP)});
  EXPECT_FALSE(shows("@Attend_check_alert"));
}

TEST_F(KnownRecords, WhatTheLobbyAsksByItselfComesAfterARefusalWithoutAWord) {
  constexpr int32_t refusal = PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION;
  // The lobby is left before the refusals are set up, so that coming back to it is what sends the
  // requests.
  go(SCENE_SHOP);
  pass(1);
  mailbox()._lstMail.clear();
  servers().refuse<P_CG_USER_MAIL_LIST>(refusal);
  servers().refuse<P_CG_USER_POPUPSTORE_LIST>(refusal);
  go(SCENE_LOBBY);
  // Ten seconds in steps of a tenth, as a toast could come and go unseen between two distant
  // looks.
  for (int i = 0; i < 100; ++i) {
    pass(0.1);
    EXPECT_FALSE(isPopupShown(PopupType::TOAST));
  }
  EXPECT_TRUE(mailbox()._lstMail.empty());
  servers().restore();
  // Nothing is tapped here: the mails arrive because the lobby asks again by itself after the
  // refusal.
  pass(5);
  EXPECT_FALSE(mailbox()._lstMail.empty());
}

TEST_F(KnownRecords, WhatATapAsksIsToldAsRefusedOnce) {
  servers().refuse<P_CG_USER_MAIL_LIST>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  open({.message = "Mails?", .okAction = [] { NetworkProcess::Send_CG_USER_MAIL_LIST(); }});
  tap("OK");
  // A toast may already be up right after the tap and counts as the first one.
  int toasts = isPopupShown(PopupType::TOAST);
  for (int i = 0; i < 160; ++i) {
    const bool before = isPopupShown(PopupType::TOAST);
    pass(0.1);
    // Counts only the moment of appearing: a toast that is seen in twenty looks in a row adds one,
    // not twenty.
    toasts += !before && isPopupShown(PopupType::TOAST);
  }
  // At least three requests within the 16 seconds show that asking was repeated, yet the player
  // was told once.
  EXPECT_GT(asked<P_CG_USER_MAIL_LIST>(), 2u);
  EXPECT_EQ(toasts, 1);
}

TEST_F(KnownRecords, ANextMembershipIsMarkedAlsoAfterALogin) {
  servers().state<servers::DailyLife>().isOn = true;
  restart();
  pass(5);
  // The first login has made the present membership known. With the mark put out and `resetTime` a
  // day later on the server, only the second login can light it again.
  util::SetAutoMatchOptionNotify(false);
  player().state<Membership>().info.resetTime += TimeManager::DAY_SEC;
  restart();
  pass(5);
  EXPECT_TRUE(util::IsAutoMatchOptionNotify());
}

TEST_F(KnownRecords, TheLastPlayPutsOutTheEventsMark) {
  // Lets the start-up finish before counting, so that its own changes of marks aren't taken for
  // the one caused by the reply.
  pass(10);
  int changes = 0;
  const engine::Subscription heard = marksChanged().listen([&] { ++changes; });
  player().send(P_GC_UP_DOWN_THROW());
  pass(1);
  EXPECT_GT(changes, 0);
}

TEST_F(KnownRecords, NoDaysCardsAreThoseOfToday) {
  // Back to the state before any day's cards are known, for which the answer must be null rather
  // than some other day's cards.
  gameState<LobbyState>() = {};
  EXPECT_EQ(util::cardsOfToday(), nullptr);
}

TEST_F(KnownRecords, BurningCannotBeGivenUpOutsideItsHours) {
  // Both answers are held back for a minute, longer than the test takes, as they would overwrite
  // the times that are set by hand below.
  servers().delay<P_CG_REFRESH_LP_BURNNING_SCHEDULE>(60);
  servers().delay<P_CG_REFRESH_LP_BURNNING_INFO>(60);
  lpBurning().LpBurningSchedule = {._startTime1st = now() - 600, ._endTime1st = now() + 30};
  lpBurning().UserLpBurningInfo._activeEndTime = now() + 900;
  go(SCENE_CHANNEL);
  EXPECT_TRUE(sees("btn_giveup"));
  // The end of the hours is moved from 30 seconds ahead to 30 seconds ago, while the player's own
  // burning still has about 900 seconds to run. It must stay visible but lose its button for
  // giving up.
  lpBurning().LpBurningSchedule = {._startTime1st = now() - 600, ._endTime1st = now() - 30};
  pass(3);
  picture("burning_outlasts_its_hours");
  EXPECT_TRUE(sees("btn_07"));
  EXPECT_FALSE(sees("btn_giveup"));
}

TEST_F(KnownRecords, AShortcutToTheGamesBringsTheBestScores) {
  servers().replace([](servers::Player& player, const P_CG_MINIGAME_SCORE&) {
    P_GC_MINIGAME_SCORE reply;
    reply.score = {41, 42};
    player.send(reply);
  });
  go(SCENE_MINIGAME);
  pass(1);
  // The index counts from zero: of the scores 41 and 42, number 1 is the second.
  EXPECT_EQ(miniGames().MinigameScore(1), 42);
  EXPECT_EQ(scene(), SCENE_MINIGAME);
  go(SCENE_LOBBY);
  go(SCENE_MINIGAME);
  pass(1);
  // The second visit, by way of the lobby, uses the scores already known, so the count stays at
  // one.
  EXPECT_EQ(asked<P_CG_MINIGAME_SCORE>(), 1u);
}

TEST_F(KnownRecords, PointsThatWereSpentAreNotOfferedAgain) {
  using Benefit = Define::MEMBERSHIP_BENEFITS_TYPE;
  servers().state<servers::DailyLife>().isOn = true;
  player().state<Membership>().info = {.groupID = 1,
                                       .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R,
                                       .resetTime = now() + TimeManager::DAY_SEC,
                                       .currentPoint = 45};
  restart();
  pass(5);
  while (popups() > 0) back();
  // Spent on the server only: the client still holds the 45 from its login. Opening the offer has
  // to fetch the 3, both for the record and for the label.
  player().state<Membership>().info.currentPoint = 3;
  engine::Object& pivot = widget::addChild(the("Anchor"), "points");
  offerMembershipPoints(pivot, Benefit::CHARACTER_HIDDEN_CARD);
  pass(1);
  EXPECT_EQ(global().UserMembershipInfo.currentPoint, 3);
  EXPECT_EQ(textOf("Point/lb_MyCP"), "3");
}

TEST_F(KnownRecords, AnInvitedPlayerSeesTheGuildsBlessings) {
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._selectPlayType = SELECT_PLAY_TYPE::MATCH, ._isHost = true}});
  pass(1);
  picture("blessings_right_after_the_login");
  EXPECT_TRUE(sees("item/on/icon_emblem_01"));
}

TEST_F(KnownRecords, AllBetsAreAskedAboutThatAreOpen) {
  pass(10);
  const int64_t time = now();
  SCHEDULE_TOURNAMENT_TIME_INFO times;
  times.roundBettingType = times.winnerBettingType = 1;
  // Both kinds of bets opened a minute ago and run for ten more, so neither may be left out when
  // the lobby is entered.
  times.timestampRoundBettingStartBegin = times.timestampWinnerBettingStartBegin = time - 60;
  times.timestampRoundBettingResultEnd = times.timestampWinnerBettingResultEnd = time + 600;
  schedules()._scheduleTournamentTimeInfo = times;
  const size_t rounds = asked<P_CG_TOURNAMENT_ROUND_BETTING_INFO>(),
               winners = asked<P_CG_TOURNAMENT_WINNER_BETTING_INFO>();
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  pass(1);
  EXPECT_GT(asked<P_CG_TOURNAMENT_ROUND_BETTING_INFO>(), rounds);
  EXPECT_GT(asked<P_CG_TOURNAMENT_WINNER_BETTING_INFO>(), winners);

  schedules()._scheduleTournamentTimeInfo = times;
  // A stake of 50 is what makes the cancelled cup matter: the news must lead to another request
  // about the round bets.
  tournamentBetting().RoundBettingInfo.emplace().userInfo.reserveLP = 50;
  const size_t before = asked<P_CG_TOURNAMENT_ROUND_BETTING_INFO>();
  player().send(P_GC_TOURNAMENT_CANCEL());
  pass(1);
  EXPECT_GT(asked<P_CG_TOURNAMENT_ROUND_BETTING_INFO>(), before)
      << "for the stakes of a cup that is called off";
}

TEST_F(KnownRecords, TheLevelThatAMatchHasWonIsCelebrated) {
  pass(10);
  // Gives the client level 2 to compare with. The server's later answer says level 3 in the same
  // group, and that step from 2 to 3 is what gets celebrated.
  P_GC_REFRESH_DUELIST_INFO before;
  before.userDuelistInfo = {.level = 2, .groupID = 1};
  player().send(before);
  pass(1);
  duelistPass().UserDuelistScheduleInfo.endTime = now() + 30 * TimeManager::DAY_SEC;
  servers().replace([](servers::Player& player, const P_CG_REFRESH_DUELIST_INFO&) {
    P_GC_REFRESH_DUELIST_INFO reply;
    reply.userDuelistInfo = {.level = 3, .groupID = 1};
    player.send(reply);
  });
  // No match is played here, so the flag that one was started for the pass is set by hand before
  // the lobby is entered again.
  matchMaking().isDuelistPassStartGame = true;
  go(SCENE_SHOP);
  go(SCENE_LOBBY);
  waitUntil([this] { return sees("eff_level_up/star_1"); });
  picture("risen_pass");
}

}  // namespace
