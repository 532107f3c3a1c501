#include "society/schedule/schedule_orders.h"

#include <algorithm>
#include <limits>

#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/schedules.h"
#include "commerce/auction/vey_auction.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/records/rows_membership.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "lobby/burning/burning.h"
#include "missions/board/mission_manager.h"
#include "rules/event_times.h"
#include "society/rankings/odd_season.h"
#include "society/schedule/lottery_schedule.h"
#include "tournament/betting/betting_state.h"

namespace {

struct Window {
  int64_t start = 0, end = 0;
};

constexpr int64_t day = TimeManager::DAY_SEC, week = 7 * day, hour = TimeManager::HOUR_SEC;
constexpr int64_t openEnd = std::numeric_limits<int64_t>::max();

Window unlessOver(int64_t start, int64_t end) { return now() < end ? Window{start, end} : Window(); }

// The national war and the arena share one time table.
Window warSeason() {
  const InterleagueManager& season = InterleagueManager::instance();
  return {season.GetWarScheduleTime(war_state::ready), season.GetWarScheduleTime(war_state::wait)};
}
Window nationalWar() { return InterleagueManager::instance().isNationalWar() ? warSeason() : Window(); }
Window arena() { return InterleagueManager::instance().isArena() ? warSeason() : Window(); }

Window lottery() {
  const auto& schedule = lotteryEvent().schedule;
  return schedule ? Window{schedule->startTime.seconds, schedule->endTime.seconds} : Window();
}

Window nextLeagueTournament() {
  const auto days = leagueTournamentDays();
  if (days.empty()) return {};
  const auto& [midnight, info] = days.front();
  return {midnight + info.registStartTime, midnight + info.finalEndTime};
}
Window leagueTournament() { return isLeagueTournamentHidden() ? Window() : nextLeagueTournament(); }

// Shown without an end. The next one of today counts, else the one that runs now, else the next day's. After
// its last hours an event stays where they began.
Window hotTime() {
  int64_t next = 0, begun = 0;
  for (const HOTTIME_SETTING* one : comingHotTimes()) {
    int64_t start = std::max(now(), *one->startTime) / day * day + one->startHour * hour;
    if (start <= now() && !one->IsInTime(now()) && start + day < *one->endTime) start += day;
    if (start <= now())
      begun = std::max(begun, start);
    else if (next == 0 || start < next)
      next = start;
  }
  if (begun != 0 && (next == 0 || next / day > now() / day)) next = begun;
  return next == 0 ? Window() : Window{next, openEnd};
}

Window auctions() {
  const auto coming = comingAuctions();
  if (coming.empty()) return {};
  Window shown{coming.front()->auction_start.seconds};
  for (const auto* one : coming) shown.end = std::max(shown.end, one->auction_end.seconds);
  return shown;
}

Window tournament() {
  const auto& times = schedules()._scheduleTournamentTimeInfo;
  constexpr size_t lastRound = 0;  // rounds count down
  return times ? Window{times->timestampForRegistrationBegin, times->timestampForStageEnd[lastRound]}
               : Window();
}
Window finalTournament() {
  const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
  return times ? Window{times->timestampForRegistrationBegin, std::ranges::max(times->timestampForStageEnd)}
               : Window();
}

Window badge() {
  const BADGE_CONFIG_INFO* season = tables().GetBadgeConfigInfo();
  return season ? unlessOver(TimeManager::ToUTCTime(season->open_date.view()),
                             TimeManager::ToUTCTime(season->end_date.view()))
                : Window();
}

Window oddRanking() {
  const ODD_RANK_SCHEDULE& run = oddSeason().OddRankingSchedule;
  return unlessOver(run.runStartTime, run.rewardEndTime);
}

Window quests() {
  const auto& quests = missionManager()._ingameQuestMissionInfoList;
  return quests.empty() ? Window()
                        : unlessOver(quests.front()->full_start_time, quests.front()->full_end_time);
}

Window worldRun() {
  const WORLD_RUN_SCHEDULE& run = schedules().worldRunSchedule;
  return run.isStop ? Window() : unlessOver(run.runStartTime, run.rewardEndTime);
}

Window guildMatches() {
  const auto& told = guild()._guildSchedule;
  if (!told) return {};
  const auto first =
      std::ranges::find_if(told->matchableSeconds, [](const auto& one) { return one.start != -1; });
  const bool isPlayed = first != told->matchableSeconds.end();
  return {isPlayed ? told->thisWeekStartTime + first->start : 0, util::guildRewardTime(*told)};
}

Window guildRaid() {
  const GUILD_RAID_SCHEDULE& raid = schedules().UserGuildRaidSchedule;
  return unlessOver(raid.startTime, raid.runTime);
}

// The last of the bets that are not over yet. Those that are far ahead don't hide others that run.
Window betting() {
  using Info = TournamentBettingInfo;
  Window shown;
  for (const Info::Mode::Type mode : {Info::Mode::Round, Info::Mode::Winner, Info::Mode::Winlose}) {
    const BettingTimes times = Info::scheduled(mode);
    if (!times.isToCome(now())) continue;
    if (IsInViewTime(times.startBegin, times.resultEnd) || !IsInViewTime(shown.start, shown.end))
      shown = {times.startBegin, times.resultEnd};
  }
  return shown;
}

Window lpBurning() {
  const SCHEDULE_LP_BURNNING& burning = ::lpBurning().LpBurningSchedule;
  const auto [earlier, later] = std::minmax({burning._startTime1st, burning._startTime2nd});
  const int64_t start = earlier == 0 ? later : earlier;  // a season may have only one of the two
  return now() < start - week ? Window() : Window{start, std::max(burning._endTime1st, burning._endTime2nd)};
}

}  // namespace

std::vector<LeagueTournamentDay> leagueTournamentDays() {
  const auto& times = schedules()._scheduleLeagueTournamentTimeInfos;
  if (!times) return {};
  const int32_t first = util::LoadSo<GlobalSo>().scheduleLeagueTournament,
                today = TimeManager::NowDayOfWeek();
  const int64_t firstDay = now() / day * day + (first - today) * day;  // of this calendar week
  std::vector<LeagueTournamentDay> days;
  for (const SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO& info : *times) {
    if (info.userCount == 0 && info.matchEndTime == 0) continue;
    int32_t offset = info.startWeek - first;
    if (offset < 0) offset += TimeManager::WEEK_DAY;
    if (today < first)
      offset -= TimeManager::WEEK_DAY;  // the tournaments' week began in the last calendar week
    int64_t target = firstDay + offset * day;
    if (now() < target - week + info.finalEndTime)
      target -= week;  // it goes on over midnight, into a new week
    if (now() < target + info.finalEndTime) days.push_back({target, info});
  }
  std::ranges::stable_sort(
      days, {}, [](const LeagueTournamentDay& one) { return one.targetUTC + one.info.registStartTime; });
  return days;
}

bool isLeagueTournamentHidden() {
  const LADDER_SCHEDULE_INFO& firstRound = schedules()._geniusSchedule[0];
  const int64_t start = nextLeagueTournament().start;
  return firstRound.startTime < start && start < firstRound.endTime;
}

std::vector<const HOTTIME_SETTING*> comingHotTimes() {
  std::vector<const HOTTIME_SETTING*> coming;
  for (const HOTTIME_SETTING& one : tables()._hottime_Setting_list)
    if (now() < *one.endTime && *one.startTime < now() + week) coming.push_back(&one);
  return coming;
}

std::vector<const rizoduv_auction_product*> comingAuctions() {
  std::vector<const rizoduv_auction_product*> coming;
  for (const rizoduv_auction_product& one : veyAuctions()._rizoduvAuctionProducts)
    if (one.auction_start.seconds >= now()) coming.push_back(&one);
  std::ranges::stable_sort(coming, {}, [](const auto* one) { return one->auction_start.seconds; });
  return coming;
}

std::vector<ScheduleOrder> scheduleOrders() {
  using enum ESchedule;
  constexpr std::pair<ESchedule, Window (*)()> contents[] = {{NationalWar, nationalWar},
                                                             {LotteryEvent, lottery},
                                                             {LeagueTournament, leagueTournament},
                                                             {HotTimeEvent, hotTime},
                                                             {RizOduvAuction, auctions},
                                                             {Tournament, tournament},
                                                             {FinalTournament, finalTournament},
                                                             {Badge, badge},
                                                             {OddRanking, oddRanking},
                                                             {IngameQuest, quests},
                                                             {WorldRun, worldRun},
                                                             {Guild, guildMatches},
                                                             {GuildRaid, guildRaid},
                                                             {TournamentBetting, betting},
                                                             {LpBurning, lpBurning},
                                                             {MatchUpArena, arena}};
  std::vector<ScheduleOrder> orders;
  for (const auto& [kind, next] : contents) {
    const Window window = next();
    orders.push_back({window.start, window.end, kind});
  }
  return orders;
}

bool IsInViewTime(int64_t startTime, int64_t endTime) {
  return endTime >= now() && now() + week >= startTime;
}

std::vector<ScheduleOrder> ordersInView() {
  std::vector<ScheduleOrder> orders = scheduleOrders();
  std::erase_if(orders, [](const ScheduleOrder& one) {
    return one.startTime <= 0 || now() >= one.endTime || !IsInViewTime(one.startTime, one.endTime);
  });
  std::ranges::stable_sort(orders, {}, &ScheduleOrder::startTime);
  return orders;
}
