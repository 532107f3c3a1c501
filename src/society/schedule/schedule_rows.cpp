#include "society/schedule/schedule_rows.h"

#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/schedules.h"
#include "commerce/auction/vey_auction.h"
#include "core/language.h"
#include "core/program_state.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/records/rows_map.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_tournament.h"
#include "data/tables/data_manager.h"
#include "lobby/burning/burning.h"
#include "missions/board/mission_manager.h"
#include "rules/event_times.h"
#include "rules/war_names.h"
#include "society/rankings/odd_season.h"
#include "society/schedule/lottery_schedule.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/word_forms.h"
#include "tournament/betting/betting_state.h"

namespace {

using Lines = std::vector<ScheduleRow::Line>;

constexpr const char* noTime = "-";

bool isUTC = false;  // all times are shown in UTC, else in the device's time
const ProgramState forgotten{[] { isUTC = false; }};

// --- times

CalendarTime calendarOf(int64_t time) {
  return isUTC ? TimeManager::ToCalendarTime(time) : TimeManager::ToLocalTime(time);
}
std::string date(const CalendarTime& at) {
  return text::format("{0:D2}/{1:D2} ({2})", at.month, at.day, strings().GetDayOfWeekStringSingle(at));
}
std::string clock(const CalendarTime& at) { return text::format("{0:D2} : {1:D2}", at.hour, at.minute); }
std::string moment(const CalendarTime& at) { return date(at) + ' ' + clock(at); }

std::string dateOf(int64_t time) { return date(calendarOf(time)); }
std::string momentOf(int64_t time) { return moment(calendarOf(time)); }
std::string span(int64_t start, int64_t end) { return momentOf(start) + " ~ " + momentOf(end); }
std::string hours(int64_t start, int64_t end) {
  return clock(calendarOf(start)) + " ~ " + clock(calendarOf(end));
}

ScheduleRow::Line line(std::string_view key, std::string value) { return {text::of(key), std::move(value)}; }

std::string mapName(int32_t id) {
  const MAP_BASE_INFO* map = tables().GetMapBaseInfo(id);
  return map ? text::of(map->name.view()) : noTime;
}

// --- one function for each content; without lines it is not shown

Lines nationalWar() {
  const InterleagueManager& league = InterleagueManager::instance();
  const auto at = [&](int32_t state) { return league.GetWarScheduleTime(state); };
  return {line("schedule_day", dateOf(at(war_state::ready))),
          line("schedule_ready", clock(calendarOf(at(war_state::ready)))),
          line("schedule_matches", hours(at(war_state::start), at(war_state::wait))),
          line("schedule_map", mapName(league._warMapId)),
          line("schedule_result", hours(at(war_state::open), at(war_state::final)))};
}

Lines teamTag() {
  const TEAM_TAG_TOURNAMENT& match = schedules()._teamTagInfo._teamTagTournament;
  if (match._isCancel || match._teamTagStartTime <= 0 ||
      !IsInViewTime(match._teamTagStartTime, match._rewardEndTime))
    return {};
  const auto compact = [](int64_t time) {  // always in the device's time
    const CalendarTime at = TimeManager::ToLocalTime(time);
    return date(at) + text::format(" {0:D2}:{1:D2}", at.hour, at.minute);
  };
  return {line("schedule_start", momentOf(match._teamTagStartTime)),
          line("schedule_end", momentOf(match._teamTagEndTime)),
          line("schedule_reward", compact(match._rewardStartTime) + " ~ " + compact(match._rewardEndTime)),
          line("schedule_map", mapName(match._mapID))};
}

Lines lottery() {
  const auto& schedule = lotteryEvent().schedule;
  if (!schedule) return {};
  return {line("schedule_start", momentOf(schedule->startTime.seconds)),
          line("schedule_end", momentOf(schedule->endTime.seconds))};
}

Lines leagueTournament() {
  const auto days = leagueTournamentDays();
  if (schedules()._leagueTournamentStop || days.empty()) return {};
  const auto& [midnight, info] = days.front();
  const auto round = [&](std::string_view key, int64_t start, int64_t end) {
    return line(key, end - start < 2 ? noTime : hours(midnight + start, midnight + end));
  };
  return {line("schedule_day", dateOf(midnight + info.registStartTime)),
          line("schedule_register", hours(midnight + info.registStartTime, midnight + info.registEndTime)),
          round("schedule_round_8", info.round8StartTime, info.round8EndTime),
          round("schedule_round_4", info.round4StartTime, info.round4EndTime),
          round("schedule_round_0", info.finalStartTime, info.finalEndTime),
          round("schedule_result", info.resultGuideStartTime, info.resultGuideEndTime),
          line("schedule_map", mapName(schedules()._leagueTournamentMapID))};
}

// The tables have UTC hours. An end at 24 stays 24.
std::string MakeLocalHour(int32_t hourOfDay, bool isStartHour) {
  constexpr int32_t hour = 60, day = 24 * hour;  // in minutes
  int32_t local = hourOfDay * hour + (isUTC ? 0 : TimeManager::GetLocalDateDiffMinutesUTC());
  if (local > day || (local == day && isStartHour)) local -= day;
  if (local < 0) local += day;
  return text::format("{0:D2} : {1:D2}", local / hour, local % hour);
}

Lines hotTime() {
  constexpr size_t most = 3;
  Lines lines;
  for (const HOTTIME_SETTING* one : comingHotTimes()) {
    if (lines.empty()) {  // these days are always in the device's time
      const CalendarTime from = TimeManager::ToLocalTime(*one->startTime),
                         to = TimeManager::ToLocalTime(*one->endTime);
      lines.push_back(line("schedule_period", text::format("{0}/{1}", from.month, from.day) +
                                                  text::of("HologramLimit_info_1", to.month, to.day)));
    }
    if (lines.size() > most) break;
    lines.push_back(line("schedule_hours",
                         MakeLocalHour(one->startHour, true) + " ~ " + MakeLocalHour(one->endHour, false)));
  }
  return lines;
}

Lines auctions() {
  Lines lines;
  for (const auto* one : comingAuctions()) {
    const int64_t place = std::ssize(lines) + 1;
    std::string number = std::to_string(place);
    if (Language::current().isEnglish) number += text::ordinalEnding(place);
    lines.push_back({text::of("schedule_auction_title", number),
                     span(one->auction_start.seconds, one->auction_end.seconds)});
  }
  return lines;
}

std::string spanIfSet(int64_t start, int64_t end) {
  return start != 0 && end != 0 ? span(start, end) : noTime;
}

Lines tournament() {
  const auto& times = schedules()._scheduleTournamentTimeInfo;
  if (!times) return {};
  Lines lines{line("schedule_day", dateOf(times->timestampForRegistrationBegin)),
              line("schedule_register",
                   span(times->timestampForRegistrationBegin, times->timestampForRegistrationEnd))};
  constexpr int32_t players[] = {0, 4, 8, 16, 32, 64, 128, 256};
  for (size_t stage = std::size(players); stage-- > 0;) {
    const bool isPlayed = times->timeForWaiting[stage] >= 1;
    lines.push_back(
        line("schedule_round_" + std::to_string(players[stage]),
             isPlayed ? spanIfSet(times->timestampForStageBegin[stage], times->timestampForStageEnd[stage])
                      : noTime));
  }
  return lines;
}

Lines finalTournament() {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  if (!times) return {};
  Lines lines{line("schedule_register",
                   span(times->timestampForRegistrationBegin, times->timestampForRegistrationEnd))};
  for (size_t game = 0; game < times->timestampForStageBegin.size(); ++game)
    lines.push_back({text::of("final_tournament_game", game + 1),
                     spanIfSet(times->timestampForStageBegin[game], times->timestampForStageEnd[game])});
  lines.push_back(
      line("schedule_result", span(times->timestampForShowResultBegin, times->timestampForShowResultEnd)));
  return lines;
}

Lines badge() {
  const BADGE_CONFIG_INFO* season = tables().GetBadgeConfigInfo();
  if (!season) return {};
  return {line("schedule_start", momentOf(TimeManager::ToUTCTime(season->open_date.view()))),
          line("schedule_end", momentOf(TimeManager::ToUTCTime(season->end_date.view())))};
}

template <class Run>
Lines run(const Run& times) {
  if (times.season <= 0) return {};
  return {line("schedule_run", span(times.runStartTime, times.coolEndTime)),
          line("schedule_points", span(times.runStartTime, times.coolStartTime)),
          line("schedule_reward", span(times.rewardStartTime, times.rewardEndTime))};
}

Lines quests() {
  const auto& all = missionManager()._ingameQuestMissionInfoList;
  if (all.empty()) return {};
  return {line("schedule_start", momentOf(all.front()->full_start_time)),
          line("schedule_end", momentOf(all.front()->full_end_time)),
          line("schedule_daily", std::to_string(all.front()->complete.value))};
}

Lines guildMatches() {
  const auto& told = guild()._guildSchedule;
  if (!told) return {};
  Lines lines;
  for (int round = 0; const TimeWindow& match : util::guildMatchTimes(*told))
    lines.push_back({text::of("schedule_guild_round", ++round), span(match.start, match.end)});
  lines.push_back(line("schedule_reward", momentOf(util::guildRewardTime(*told))));
  return lines;
}

Lines guildRaid() {
  const GUILD_RAID_SCHEDULE& raid = schedules().UserGuildRaidSchedule;
  if (raid.season <= 0) return {};
  return {line("schedule_start", span(raid.startTime, raid.runTime)),
          line("schedule_reward", span(raid.coolTime, raid.rewardTime))};
}

Lines betting() {
  using Info = TournamentBettingInfo;
  Lines lines;
  for (const auto& [title, mode] : {std::pair{"betting_title_1", Info::Mode::Round},
                                    {"betting_title_2", Info::Mode::Winner},
                                    {"betting_title_3", Info::Mode::Winlose}}) {
    const BettingTimes times = Info::scheduled(mode);
    const bool isPoints = times.type == Info::Type::LadderPoint;
    if (!times.isToCome(now())) continue;
    const std::string stake = text::of(isPoints ? "schedule_bet_points" : "schedule_bet_chips");
    lines.push_back({text::of(title) + " (" + stake + ")", span(times.startBegin, times.startEnd)});
    lines.push_back(line("schedule_reward", span(times.resultBegin, times.resultEnd)));
  }
  return lines;
}

Lines lpBurning() {
  const SCHEDULE_LP_BURNNING& burning = ::lpBurning().LpBurningSchedule;
  const auto tight = [](int64_t start, int64_t end) {
    const auto one = [](int64_t time) {
      const CalendarTime at = calendarOf(time);
      return text::format("{0:D2}/{1:D2}({2}) {3:D2}:{4:D2}", at.month, at.day,
                          strings().GetDayOfWeekStringSingle(at), at.hour, at.minute);
    };
    return start == 0 ? std::string(noTime) : one(start) + " ~ " + one(end);
  };
  return {line("schedule_first", tight(burning._startTime1st, burning._endTime1st)),
          line("schedule_second", tight(burning._startTime2nd, burning._endTime2nd)),
          line("schedule_reward", text::of("LP_burn_POPUP_2", burning._winLpRate, burning._loseLpRate))};
}

Lines matchUpArena() {
  const InterleagueManager& league = InterleagueManager::instance();
  const auto at = [&](int32_t state) { return calendarOf(league.GetWarScheduleTime(state)); };
  const auto from = [](const CalendarTime& start) {
    return text::format("{0:D2}/{1:D2} ", start.month, start.day) + clock(start);
  };
  return {line("schedule_day", date(at(war_state::ready))),
          line("schedule_ready", from(at(war_state::ready))),
          line("schedule_matches", from(at(war_state::start)) + " ~ " + clock(at(war_state::wait))),
          line("schedule_map", mapName(league._warMapId)),
          line("schedule_result", from(at(war_state::open)) + " ~ " + clock(at(war_state::final)))};
}

// --- all of them

struct Content {
  const char *title, *icon;  // wars have a title for each kind
  Lines (*lines)();
};

const std::map<ESchedule, Content>& contents() {
  using enum ESchedule;
  static const std::map<ESchedule, Content> all{
      {NationalWar, {nullptr, "common/ico_swords", nationalWar}},
      {LotteryEvent, {"schedule_lottery", "common/ico_ticket", lottery}},
      {LeagueTournament, {"schedule_league_tournament", "common/ico_trophy", leagueTournament}},
      {HotTimeEvent, {"schedule_hot_time", "lobby/ico_fire", hotTime}},
      {RizOduvAuction, {"schedule_auction", "lobby/ico_vey", auctions}},
      {Tournament, {"schedule_tournament", "common/ico_trophy", tournament}},
      {FinalTournament, {"schedule_final_tournament", "common/ico_crown", finalTournament}},
      {Badge, {"schedule_badge", "lobby/ico_badge", badge}},
      {OddRanking, {"schedule_odd", "lobby/ico_odd", [] { return run(oddSeason().OddRankingSchedule); }}},
      {IngameQuest, {"schedule_quest", "lobby/ico_mission", quests}},
      {WorldRun, {"schedule_world_run", "lobby/ico_world", [] { return run(schedules().worldRunSchedule); }}},
      {Guild, {"schedule_guild", "lobby/ico_guild", guildMatches}},
      {GuildRaid, {"schedule_guild_raid", "common/ico_swords", guildRaid}},
      {TournamentBetting, {"schedule_betting", "common/ico_coins", betting}},
      {LpBurning, {"schedule_lp_burning", "lobby/ico_fire", lpBurning}},
      {MatchUpArena, {nullptr, "common/ico_shield", matchUpArena}}};
  return all;
}

std::string titleOf(ESchedule kind, const Content& content) {
  if (kind == ESchedule::NationalWar || kind == ESchedule::MatchUpArena)
    return text::of(warNameKey(util::warPlayType()));
  if (kind == ESchedule::LeagueTournament) {
    const bool isLimited = leagueTournamentDays().front().info.isLimitmode;
    const auto mode =
        isLimited ? LEAGUE_TOURNAMENT_LIMIT_MODE::LG_CHARACTER : LEAGUE_TOURNAMENT_LIMIT_MODE::LG_NONE;
    if (const auto* named = tables()._leagueTournamentCommonMap.find(mode))
      return text::of(named->tournamentName.view());
  }
  return text::of(content.title);
}

}  // namespace

bool showsUTC() { return isUTC; }
void showUTC(bool on) { isUTC = on; }

std::vector<ScheduleRow> scheduleRows() {
  std::vector<ScheduleRow> rows;
  if (Lines lines = teamTag(); !lines.empty())
    rows.push_back({text::of("schedule_team_tag"), "common/ico_friends", std::move(lines)});
  for (const ScheduleOrder& order : ordersInView()) {
    const Content& content = contents().at(order.eSchedule);
    if (Lines lines = content.lines(); !lines.empty())
      rows.push_back({titleOf(order.eSchedule, content), content.icon, std::move(lines)});
  }
  return rows;
}
