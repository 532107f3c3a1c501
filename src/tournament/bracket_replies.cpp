// What the game server's messages about tournaments change, and where a group's table leads.
#include "app/game_global.h"
#include "app/journey.h"
#include "app/lead_to.h"
#include "app/match_entry.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/build_setting.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "engine/log.h"
#include "items/owned/mailbox.h"
#include "match/core/tournament_exit.h"
#include "net/game/handler_order.h"
#include "net/messages/matching.h"
#include "net/messages/team_tag.h"
#include "platform/front/local_push.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "tournament/betting/betting_state.h"
#include "tournament/shared/cup_requests.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/lobby_states.h"
#include "tournament/shared/stage_watch.h"
#include "tournament/shared/tournament_texts.h"
#include "ui/news.h"
#include "ui/popup_manager.h"

namespace {

// A group's table that comes after a match leads on from it: whoever watched goes back to where the match was
// chosen, whoever played to the waiting room. Before that, a table changes no scene: the screen that was left
// for the match may have asked for it.
void leaveMatch(auto& bracket, int32_t afterWatching, int32_t room) {
  if (!isMatchLeft()) return;
  if (global().isObserverMode) {
    global().ChangeScene(afterWatching);
  } else if (global().isInMatch() && !global().isIngameTutorial) {
    // A match that did not come about has decided nothing.
    bracket._isIngameFinish = bracket._tournamentResult != Define::TOURNAMENT_MATCH_RESULT::TMR_NONE;
    global().ChangeScene(room);
  }
}

bool isBusy() { return global().isIn(SCENE::SCENE_GAME, SCENE::SCENE_MINIGAME); }

// The result of a match that belongs to the tournament tells it, too.
void tellCancelled(const auto& bracket, const std::string& contest, bool isItsMatch,
                   std::function<void()> okAction) {
  if (!bracket.info) return;  // it was told before
  const auto& own = bracket._tournamentPlayInfo;
  const bool hasEntered = own && (own->isApplyed || bracket.takesPart());
  if (!isBusy() || (hasEntered && !isItsMatch))
    tellNews({.message = toldOf(contest, "Tournament_93"), .okAction = std::move(okAction)});
}

// These scenes show the tournament before this one, so whoever is in them is led to the lobby.
void leaveOldScreen(auto... scenes) {
  if (!global().isIn(scenes...) || matchEntry().isInGameReady()) return;
  tellNews({.message = strings().GetString("Tournament_42"),
            .okAction = [] { leadTo(SCENE::SCENE_LOBBY); },
            ._askerIsThere = [old = global().currentScene] { return global().isIn(old); }});
}

// A tournament that names no number of characters keeps the one of the schedule.
void takeCharacterCount(int32_t told) {
  if (told >= 1) schedules().SubCharacterCount = told;
}

// --- the tournament

const net::OnMessage announced{[](const P_GC_TOURNAMENT_INFO& info) {
  if (info.maxStageCount < 0 || info.maxStageCount > std::ssize(info.timestampForStageBegin))
    return engine::logError("a tournament of " + std::to_string(info.maxStageCount) + " stages");
  cup().takeInfo(info);
  schedules()._scheduleTournamentTimeInfo.emplace().FromInfo(info);
  leaveOldScreen(SCENE::SCENE_TOURNAMENT_LOBBY, SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_TOURNAMENT_REWARD);
  takeCharacterCount(info.characterSubCnt);
  CheckStageUpdate();
  NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_INFO(cup().stage());
  tournamentBetting().askAll();
  if (BuildSetting::_isQA) util::Send_Schedule();
}};

const net::OnMessage entered{[](const P_GC_TOURNAMENT_PLAYER_INFO& play) {
  if (!cup().info)  // it was called off meanwhile
    return MLog::LogWarning(
        "[P_GC_TOURNAMENT_PLAYER_INFO] GameGlobal.Instance().tournamentInfo.info == null");
  cup()._tournamentPlayInfo = play;
  cup().enteredAt = now();
  // Who has won is reminded of the next stage while the others still play.
  if (const int32_t stage = std::min(cup().stage(), play.stage); stage >= 1 && cup().isStillIn())
    reminderFacts().tournament = {.tid = cup().info->tournamentID,
                                  .state = cup().state(),
                                  .stage = stage,
                                  .stageBegin = cup().info->timestampForStageBegin[stage - 1],
                                  .playerStage = play.stage,
                                  .playerIndex = play.tindex};
  else
    reminderFacts().tournament.reset();
  LocalPushController::SetPushOnTournament();
}};

const net::OnMessage applied{[](const P_GC_TOURNAMENT_APPLY& reply) {
  if (cup()._tournamentPlayInfo) cup()._tournamentPlayInfo->isApplyed = reply.result;
}};

// Nothing is kept of it: the winner's screen asks for what it shows.
const net::OnMessage winnerNoticed{[](const P_GC_TOURNAMENT_NOTICE_WINNER&) {}};
const net::OnMessage rewarded{
    [](const P_GC_TOURNAMENT_REWARD& told) { mailbox().AddMail(told.rewardMailInfo); }};

const net::OnMessage tabled{[](const P_GC_TOURNAMENT_MATCHTABLE_INFO& table) {
  if (cup().info) cup().matchTableInfo = table;
}};

const net::OnMessage grouped{[](const P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP& table) {
  if (!cup().info) return;
  cup().matchTableInGroup = table;
  if (global().isIn(SCENE::SCENE_TOURNAMENT_MATCH)) return;  // its screen takes the table itself
  const bool cameFromLobby = journey().leftScene == SCENE::SCENE_LOBBY;
  leaveMatch(cup(), cameFromLobby ? SCENE::SCENE_LOBBY : SCENE::SCENE_TOURNAMENT_MATCH,
             SCENE::SCENE_TOURNAMENT_ROOM);
}};

const net::OnMessage won{[](const P_GC_TOURNAMENT_WINNER& winner) {
  if (!cup().info) return;
  cup().winner = winner;
  // Who has gone on meanwhile may be in a match.
  if (global().isIn(SCENE::SCENE_LOBBY, SCENE::SCENE_TOURNAMENT_MATCH) && !matchEntry().isInGameReady())
    global().ChangeScene(SCENE::SCENE_TOURNAMENT_REWARD);
}};

const net::OnMessage cancelled{[](const P_GC_TOURNAMENT_CANCEL&) {
  tellCancelled(cup(), cupTitle(), PlayTypeHelper::IsPlayTournamentMode(global().RoomInfo.playType), [] {
    if (global().isIn(SCENE::SCENE_TOURNAMENT_LOBBY, SCENE::SCENE_TOURNAMENT_MATCH,
                      SCENE::SCENE_TOURNAMENT_REWARD))
      leadTo(SCENE::SCENE_LOBBY);
  });
  cup().info.reset();
  // Else the loadouts would go on holding the player's items back, and the bets would stay open.
  cup()._tournamentPlayInfo.reset();
  schedules()._scheduleTournamentTimeInfo.reset();
  reminderFacts().tournament.reset();
  LocalPushController::SetPushOnTournament();
}};

// --- the league tournament

// The server counts its times from the midnight before the league. After a login that may be yesterday's, as long as
// its matches go on. The client's clock may also still stand before midnight, and then the timetable would be over.
int64_t midnightOf(const P_GC_LEAGUE_TOURNAMENT_INFO& info) {
  constexpr int64_t day = TimeManager::DAY_SEC, late = 5;  // seconds
  const int64_t midnight = TimeManager::NowDayTime();
  if (now() < midnight - day + info.timestampForDoingMatchEnd) return midnight - day;
  return midnight + info.timestampForShowResultEnd < now() ? (now() + late) / day * day : midnight;
}

LEAGUE_TOURNAMENT_TIME_INFO timetableOf(const P_GC_LEAGUE_TOURNAMENT_INFO& info) {
  constexpr int64_t closesEarly = 10;  // seconds, so that an application is not on its way at the end
  // The server's seconds are limited, so that no sum of them can overflow.
  const auto today = [midnight = midnightOf(info)](int64_t seconds) {
    return midnight + std::clamp<int64_t>(seconds, INT32_MIN, INT32_MAX);
  };
  LEAGUE_TOURNAMENT_TIME_INFO times;
  times.userCount = info.maxPlayerCount;
  times.matchingWaitTime = info.timeForWaiting[0];
  times.registStartTime = today(info.timestampForRegistrationBegin);
  times.registEndTime = today(info.timestampForRegistrationEnd) - closesEarly;
  times.matchStartTime = today(info.timestampForDoingMatchBegin);
  times.matchEndTime = today(info.timestampForDoingMatchEnd);
  std::ranges::transform(info.timestampForStageBegin, times.stageStartTime.begin(), today);
  std::ranges::transform(info.timestampForStageEnd, times.stageEndTime.begin(), today);
  times.resultGuideStartTime = today(info.timestampForShowResultBegin);
  times.resultGuideEndTime = today(info.timestampForShowResultEnd);
  return times;
}

const net::OnMessage leagueAnnounced{[](const P_GC_LEAGUE_TOURNAMENT_INFO& info) {
  const auto runs = [] { return league().state() == Define::TOURNAMENT_STATE::TST_DOING_TOURNAMENT; };
  if (league().timeInfo) NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(info.stage);
  const bool ran = runs();
  league() = {};
  league().info = info;
  league().timeInfo = timetableOf(info);
  league().limitMode = static_cast<LEAGUE_TOURNAMENT_LIMIT_MODE::Type>(info.limitMode);
  MLog::Log("---- 리그 토너먼트 시간 세팅 완료!!!! ----");
  leaveOldScreen(SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM,
                 SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD);
  CheckLeagueTournamentStageUpdate();
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(league().stage());
  if (ran || runs()) NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO();
  if (BuildSetting::_isQA) util::Send_Schedule();
}};

const net::OnMessage leagueRank{[](const P_GC_LEAGUE_TOURNAMENT_RANK_LADDER_INFO& rank) {
  if (league().info) league()._rankLadderInfo = rank;
}};

// Nothing is kept of it: the final's screen shows the winner.
const net::OnMessage leagueWinnerNoticed{[](const P_GC_LEAGUE_TOURNAMENT_NOTICE_WINNER&) {}};

const net::OnMessage leagueEntered{[](const P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO& play) {
  if (!league().info) return;
  league()._tournamentPlayInfo = play;
  league().enteredAt = now();
}};

const net::OnMessage leagueTabled{[](const P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO& table) {
  if (league().info) league().matchTableInfo = table;
}};

const net::OnMessage leagueGrouped{[](const P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP& table) {
  if (!league().info) return;
  league().matchTableInGroup = table;
  if (global().isIn(SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH, SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH))
    return;  // their screens take the table themselves
  leaveMatch(league(), leagueBracketScene(), SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM);
}};

const net::OnMessage leagueCancelled{[](const P_GC_LEAGUE_TOURNAMENT_CANCEL&) {
  tellCancelled(league(), leagueTitle(),
                PlayTypeHelper::IsPlayLeagueTournamentMode(global().RoomInfo.playType), [] {
                  if (!global().isIn(SCENE::SCENE_LOBBY)) leadTo(SCENE::SCENE_LOBBY);
                });
  league() = {};
  league()._isCancel = true;
}};

// --- the final tournament

const net::OnMessage finalAnnounced{[](const P_GC_FINAL_TOURNAMENT_INFO& info) {
  finals()._info = info;
  takeCharacterCount(info.characterSubCnt);
}};

// After a restart into a game nothing is known of the final, whose score and time it shows. The finalists are asked
// for with the answer.
const net::OnMessage finalBegun{
    [](const P_GC_GAME_START&) {
      if (PlayTypeHelper::IsPlayFinalTournamentMode(global().RoomInfo.playType) && !finals()._listPlayerInfo)
        schedules().Send_CG_SCHEDULE_INFO();
    },
    net::afterOthers};

const net::OnMessage finalCancelled{[](const P_GC_FINAL_TOURNAMENT_CANCEL&) {
  constexpr std::string_view key = "final_tour_stop_alert_desc";
  if (finals().IsApplicantPlayer() && isBusy())
    tellNews({.message = toldOf(finalTitle(), key)});
  else
    PopupManager::ShowToastID(key);
  schedules()._scheduleFinalTournamentTimeInfo.reset();
  finals() = {};
  tournamentItemBan().forgetLoadouts(TournamentItemBan::FinalTournament);
  schedules().Send_CG_SCHEDULE_INFO();
}};

// --- the team tag match

const net::OnMessage teamTagCancelled{[](const P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT& told) {
  if (!told._teamTagInfo._teamTagTournament._isCancel ||
      !std::exchange(global()._teamTagUserInfo._applyed, false))
    return;
  tellNews({.message = strings().GetString("Tournament_93"), .okAction = [] {
              if (global().isIn(SCENE::SCENE_TEAM_TAG_READY, SCENE::SCENE_TEAM_TAG_MATCH,
                                SCENE::SCENE_TEAM_TAG_MATCH_OBSERVE, SCENE::SCENE_TEAM_TAG_RESULT))
                leadTo(SCENE::SCENE_LOBBY);
            }});
}};

}  // namespace
