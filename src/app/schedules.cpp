#include "app/schedules.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/timed_records.h"
#include "app/tournament_state.h"
#include "core/time_window.h"
#include "core/tomorrow.h"
#include "net/game/after_login.h"
#include "net/game/handler_order.h"
#include "net/messages/errors.h"
#include "net/messages/final_tournament.h"
#include "net/messages/guild_raid.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/mini_games.h"
#include "net/messages/rankings.h"
#include "net/messages/team_tag.h"
#include "net/messages/world_run.h"

using Round = Schedules::Round;

namespace {

constexpr auto askedTournaments = "Send_CG_SCHEDULE_INFO";
constexpr auto askedOddRanking = "Send_CG_REFRESH_ODD_RANK_SCHEDULE";
constexpr auto askedWorldRun = "Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE";

int32_t ladderType() { return global().gameRecordInfo.ladderType; }

const Round* running(std::span<const Round> rounds) {
  for (const Round& round : rounds)
    if (TimeWindow{round.startTime, round.endTime}.isOpen(TimeWindow::withoutEnd)) return &round;
  return nullptr;
}

bool isAwaited(const char* name) { return std::ranges::count(schedules().packetList, name) > 0; }

// Sends nothing without a connection: the batch would wait for a reply that can't come. The reply to a question
// that was asked again also stands for one that got lost.
net::Sent sendInBatch(const char* name, const PACKET_BASE& request) {
  if (!net::isConnected()) return {};
  if (!isAwaited(name)) schedules().AddPacket(name);
  return net::send(request);
}

void askOddRanking() {
  NetworkProcess::Send_CG_REFRESH_ODD_RANK_USER_INFO();
  NetworkProcess::Send_CG_REFRESH_ODD_RANK_SCHEDULE();
}

void askOtherModes() {
  NetworkProcess::Send_CG_SCHEDULE_TEAM_TAG_TOURNAMENT();
  askOddRanking();
  NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE();
}

// --- what the servers tell

// Until when the answers count. Other contests are planned at any time, so each day all are asked for anew.
struct Known {
  int64_t tournaments = 0, teamTag = 0, worldRun = 0, oddRanking = 0;
};
// One that has just ended may still be told by servers that are a little behind, and the next is asked for soon.
int64_t knownUntil(int64_t end) { return end > now() - TimeManager::MIN_SEC ? std::min(end, tomorrow()) : 0; }
template <int64_t Known::* contest>
int64_t endOf() {
  return gameState<Known>().*contest;
}

// Who isn't told of a contest is called to none of its games, and gets no reward for its season.
const TimedRecord contests[] = {
    {{.ask = [] { sendInBatch(askedTournaments, P_CG_SCHEDULE_INFO()); }, .end = endOf<&Known::tournaments>}},
    {{.ask = NetworkProcess::Send_CG_SCHEDULE_TEAM_TAG_TOURNAMENT, .end = endOf<&Known::teamTag>}},
    {{.ask = NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE, .end = endOf<&Known::worldRun>}},
    {{.ask = askOddRanking, .end = endOf<&Known::oddRanking>}}};

// The lobby asks at every entry, and a round may end or begin while the player is there.
const TimedRecord ladderRound{{.ask = NetworkProcess::Send_CG_REFRESH_LADDER_RANK_SCHEDULE, .end = [] {
                                 const Round* round = schedules().GetCurrentScheduleInfo();
                                 return round ? round->endTime : TimedRecord::missing;
                               }}};

// One that is over or isn't told yet ends at once, so that all are asked for again.
int64_t firstEnd(const P_GC_SCHEDULE_INFO& told) {
  const auto& league = std::ranges::max(told.leagueTournamentTimeInfos, {},
                                        &SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO::resultGuideEndTime);
  return std::min({told.tournamentTimeInfo.timestampForShowResultEnd, league.resultGuideEndTime,
                   told.finalTournamentTimeInfo.timestampForShowResultEnd});
}

const net::OnMessage tournamentTimes{[](const P_GC_SCHEDULE_INFO& told) {
  Schedules& held = schedules();
  gameState<Known>().tournaments = knownUntil(firstEnd(told));
  held._leagueTournamentMapID = told.leagueTournamentMapID;
  held._leagueTournamentStop = told.leagueTournamentStop;
  held._scheduleLeagueTournamentTimeInfos = told.leagueTournamentTimeInfos;
  held._scheduleTournamentTimeInfo = told.tournamentTimeInfo;
  held._scheduleFinalTournamentTimeInfo = told.finalTournamentTimeInfo;
  if (told.leagueTournamentCharacterSubCnt >= 1)
    held.SubCharacterCount = told.leagueTournamentCharacterSubCnt;
  held.RemovePacket(askedTournaments);
  held.SendFinalTournamentInfos();
}};

std::vector<Round> planned(std::span<const Round> rounds) {
  std::vector<Round> kept;
  std::ranges::copy_if(rounds, std::back_inserter(kept),
                       [](const Round& round) { return round.season >= 0; });
  return kept;
}

const net::OnMessage ladders{[](const P_GC_REFRESH_LADDER_RANK_SCHEDULE& told) {
  Schedules& held = schedules();
  held._newbieSchedule = told.newbieSchedule;
  const std::span genius(told.geniusSchedule);
  std::ranges::copy(genius.first<5>(), held._geniusSchedule.begin());
  std::ranges::copy(genius.last<5>(), held._nextGeniusSchedule.begin());
  // Replaces the known rounds. The lobby asks at every entry, and appended rounds would stretch the season.
  const std::span damage(told.damageSchedule);
  held._currentBestDamageSchedule = planned(damage.first<7>());
  held._nextBestDamageSchedule = planned(damage.last<7>());
}};

const net::OnMessage oddRankSeason{[](const P_GC_REFRESH_ODD_RANK_SCHEDULE& told) {
                                     gameState<Known>().oddRanking =
                                         knownUntil(std::max(told.info.runEndTime, told.info.rewardEndTime));
                                     schedules().RemovePacket(askedOddRanking);
                                   },
                                   net::afterOthers};

const net::OnMessage worldRunSeason{[](const P_GC_REFRESH_WORLD_RUN_SCHEDULE& told) {
  schedules().worldRunSchedule = told.info;
  gameState<Known>().worldRun = knownUntil(std::max(told.info.runEndTime, told.info.rewardEndTime));
  schedules().RemovePacket(askedWorldRun);
}};

// A season that the server does not tell of must not hold up what waits for all the others.
const net::OnMessage refused{[](const P_GC_ERROR& error) {
  using Code = PACKET_ERROR_CODE;
  const char* const asked = error.errorCode == Code::ERROR_ODD_RANK    ? askedOddRanking
                            : error.errorCode == Code::ERROR_WORLD_RUN ? askedWorldRun
                                                                       : nullptr;
  if (asked && isAwaited(asked)) schedules().RemovePacket(asked);
}};

const net::OnMessage guildRaid{
    [](const P_GC_GUILD_RAID_SCHEDULE& told) { schedules().UserGuildRaidSchedule = told.current; }};

const net::OnMessage teamTag{[](const P_GC_SCHEDULE_TEAM_TAG_TOURNAMENT& told) {
  schedules()._teamTagInfo = told._teamTagInfo;
  gameState<Known>().teamTag = knownUntil(told._teamTagInfo._teamTagTournament._rewardEndTime);
}};

}  // namespace

// --- the batch

void Schedules::RemovePacket(std::string_view name) {
  if (const auto found = std::ranges::find(packetList, name); found != packetList.end())
    packetList.erase(found);
  if (packetList.empty()) ExecuteOnScheduleHandler();
}

void Schedules::ExecuteOnScheduleHandler() {
  if (const auto handler = OnScheduleHandler) handler();
  OnScheduleRx();
}

void util::Send_Schedule() {
  schedules().Send_CG_SCHEDULE_INFO();
  schedules().SendNationalWarInfo();
  askOtherModes();
}

engine::Pending util::Send_ScheduleAsync() {
  schedules().Send_CG_SCHEDULE_INFO();
  askOtherModes();
  return schedules().SendNationalWarInfo();
}

net::Sent NetworkProcess::Send_CG_REFRESH_LADDER_RANK_SCHEDULE() {
  return net::send(P_CG_REFRESH_LADDER_RANK_SCHEDULE());
}
net::Sent NetworkProcess::Send_CG_REFRESH_ODD_RANK_USER_INFO() {
  return net::send(P_CG_REFRESH_ODD_RANK_USER_INFO());
}
net::Sent NetworkProcess::Send_CG_REFRESH_ODD_RANK_SCHEDULE() {
  return sendInBatch(askedOddRanking, P_CG_REFRESH_ODD_RANK_SCHEDULE());
}
net::Sent NetworkProcess::Send_P_CG_REFRESH_WORLD_RUN_SCHEDULE() {
  return sendInBatch(askedWorldRun, P_CG_REFRESH_WORLD_RUN_SCHEDULE());
}
net::Sent NetworkProcess::Send_CG_SCHEDULE_TEAM_TAG_TOURNAMENT() {
  return net::send(P_CG_SCHEDULE_TEAM_TAG_TOURNAMENT());
}

// --- tournaments

void Schedules::Send_CG_SCHEDULE_INFO() {
  if (_scheduleLeagueTournamentTimeInfos && _scheduleTournamentTimeInfo && _scheduleFinalTournamentTimeInfo)
    return;
  sendInBatch(askedTournaments, P_CG_SCHEDULE_INFO());
}

void Schedules::SendFinalTournamentInfos() const {
  if (!_scheduleFinalTournamentTimeInfo ||
      _scheduleFinalTournamentTimeInfo->timestampForRegistrationBegin <= 0)
    return;
  NetworkProcess::Send_CG_FINAL_TOURNAMENT_INFO();
  net::send(P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO());
  NetworkProcess::Send_CG_FINAL_TOURNAMENT_PLAYER_INFO();
}

engine::Pending Schedules::SendNationalWarInfo() {
  constexpr auto asked = "SendNationalWarInfo";
  if (!InterleagueManager::instance()._warTimeTable.empty()) return {};
  AddPacket(asked);
  return engine::startFree(
      []() -> engine::Routine {
        co_await InterleagueManager::SendWarInfo();
        schedules().RemovePacket(asked);
      }(),
      asked);
}

void Schedules::ResetScheduleData() {
  _scheduleLeagueTournamentTimeInfos.reset();
  _scheduleTournamentTimeInfo.reset();
  _scheduleFinalTournamentTimeInfo.reset();
}

// --- look-ups

std::span<const Round> Schedules::_currentSchedule() const {
  if (ladderType() == Define::LADDER_TYPE_NORMAL) return _geniusSchedule;
  if (ladderType() == Define::LADDER_TYPE_NEWBIE) return _newbieSchedule;
  return {};
}

const Round* Schedules::GetCurrentScheduleInfo() const {
  return ladderType() == Define::LADDER_TYPE_NEWBIE ? running(_newbieSchedule) : running(_geniusSchedule);
}

const Round* Schedules::GetCurrentGeniusScheduleInfo() const { return running(_geniusSchedule); }

const Round* Schedules::GetLastRoundGeniusScheduleInfo() const {
  const auto found = std::ranges::find(_geniusSchedule, std::ssize(_geniusSchedule), &Round::round);
  return found == _geniusSchedule.end() ? nullptr : &*found;
}

const Round* Schedules::GetCurrentBestDamageSchedule() const { return running(_currentBestDamageSchedule); }

const Round* Schedules::GetLastBestDamageSchedule() const {
  return _currentBestDamageSchedule.empty() ? nullptr : &_currentBestDamageSchedule.back();
}

Schedules::Season Schedules::GetSeasonBestDamageTime(std::span<const Round> rounds) {
  return rounds.empty() ? Season() : Season{rounds.front().startTime, rounds.back().endTime};
}

Schedules::Season Schedules::GetCurrentSeasonBestDamageTime() const {
  return GetCurrentBestDamageSchedule() ? GetSeasonBestDamageTime(_currentBestDamageSchedule) : Season();
}

const TEAM_TAG_TOURNAMENT_MATCH_TIME_INFO* Schedules::GetTeamTagMatchTime() const {
  const auto& days = _teamTagInfo._matchTimeInfos;
  return teamTagDayIndex >= 0 && teamTagDayIndex < std::ssize(days) ? &days[teamTagDayIndex] : nullptr;
}
