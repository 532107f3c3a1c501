#include <gmock/gmock.h>

#include <ranges>

#include "app/interleague_manager.h"
#include "app/schedules.h"
#include "commerce/auction/vey_auction.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "society/schedule/lottery_schedule.h"
#include "society/schedule/schedule_rows.h"
#include "testing/korean_zone.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

constexpr int64_t hour = TimeManager::HOUR_SEC, day = TimeManager::DAY_SEC, week = 7 * day;
constexpr int64_t wednesday = 1781697600;  // 17 June 2026, at noon

struct ScheduleOrders : testing::Test {
  ScheduleOrders() { TimeManager::SetUTCStandard(wednesday); }
  static ScheduleOrder orderOf(ESchedule kind) {
    const auto all = scheduleOrders();
    return *std::ranges::find(all, kind, &ScheduleOrder::eSchedule);
  }
  // Without the tables' own events, which always run.
  static std::vector<ESchedule> shown() {
    std::vector<ESchedule> kinds;
    for (const ScheduleOrder& one : ordersInView())
      if (one.eSchedule != ESchedule::HotTimeEvent && one.eSchedule != ESchedule::Badge)
        kinds.push_back(one.eSchedule);
    return kinds;
  }
  // The tournament of the day after the one with which the tournaments' week begins. Returns the midnight of
  // that first day.
  static int64_t planLeagueTournament() {
    const int32_t first = util::LoadSo<GlobalSo>().scheduleLeagueTournament;
    SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO& info = schedules()._scheduleLeagueTournamentTimeInfos.emplace()[0];
    info.userCount = 16, info.registStartTime = hour, info.finalEndTime = 20 * hour;
    info.startWeek = (first + 1) % 7;
    return wednesday / day * day + (first - 3) * day;
  }
};

TEST_F(ScheduleOrders, ShowWhatRunsOrStartsWithinAWeekByItsStart) {
  schedules().OddRankingSchedule.runStartTime = wednesday + week + 1;
  schedules().OddRankingSchedule.rewardEndTime = wednesday + 2 * week;
  schedules().worldRunSchedule.runStartTime = wednesday + day;
  schedules().worldRunSchedule.rewardEndTime = wednesday + 2 * day;
  schedules().UserGuildRaidSchedule = {.season = 1, .startTime = 1000, .runTime = wednesday + 1};
  lotteryEvent().schedule = {{wednesday + day}, {wednesday + week}};
  EXPECT_THAT(shown(),
              testing::ElementsAre(ESchedule::GuildRaid, ESchedule::LotteryEvent, ESchedule::WorldRun));
  TimeManager::SetUTCStandard(wednesday + 1);
  EXPECT_THAT(shown(),
              testing::ElementsAre(ESchedule::LotteryEvent, ESchedule::WorldRun, ESchedule::OddRanking));
}

TEST_F(ScheduleOrders, ALeagueTournamentCountsItsDaysFromTheWeeksOwnBeginning) {
  // On the first day of the week the next day is tomorrow; on the day before, it was nearly a week ago.
  const int64_t midnight = planLeagueTournament();
  TimeManager::SetUTCStandard(midnight + hour);
  EXPECT_EQ(orderOf(ESchedule::LeagueTournament).startTime, midnight + day + hour);
  TimeManager::SetUTCStandard(midnight + 2 * day);
  EXPECT_EQ(orderOf(ESchedule::LeagueTournament).startTime, 0);
}

TEST_F(ScheduleOrders, ALeagueTournamentIsHiddenIfItWouldBeginInTheFirstLadderRound) {
  const int64_t midnight = planLeagueTournament();
  TimeManager::SetUTCStandard(midnight + hour);
  auto& round = schedules()._geniusSchedule[0];
  round.startTime = midnight + day + hour, round.endTime = midnight + week;
  EXPECT_NE(orderOf(ESchedule::LeagueTournament).startTime, 0);
  --round.startTime;
  EXPECT_EQ(orderOf(ESchedule::LeagueTournament).startTime, 0);
}

TEST_F(ScheduleOrders, TheLastBettingThatIsOpenCounts) {
  using Type = Define::ETournamentBettingType;
  auto& times = schedules()._scheduleTournamentTimeInfo.emplace();
  times.roundBettingType = Type::LadderPoint;
  times.timestampRoundBettingStartBegin = 10, times.timestampRoundBettingResultEnd = wednesday + 1;
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, 10);
  auto& final = schedules()._scheduleFinalTournamentTimeInfo.emplace();
  final.winloseBettingType = Type::BettingChip;
  final.timestampWinloseBettingStartBegin = 20, final.timestampWinloseBettingResultEnd = wednesday + 1;
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, 20);
  TimeManager::SetUTCStandard(wednesday + 1);
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, 0);
}

TEST_F(ScheduleOrders, LeaguePointsBurnInViewAWeekAhead) {
  schedules().LpBurningSchedule = {1, wednesday + week, wednesday + 2 * week, wednesday + week + day,
                                   wednesday + 3 * week};
  EXPECT_EQ(orderOf(ESchedule::LpBurning).endTime, wednesday + 3 * week);
  TimeManager::SetUTCStandard(wednesday - 1);
  EXPECT_EQ(orderOf(ESchedule::LpBurning).endTime, 0);
}

TEST_F(ScheduleOrders, AHotTimeIsTodaysNextElseTheRunningOneElseTomorrows) {
  DataManager::get()._hottime_Setting_list.afterReading([](std::vector<HOTTIME_SETTING>& rows) {
    rows.resize(3, rows.at(0));
    for (size_t i = 0; i < 3; ++i)
      rows[i].startHour = std::array{11, 20, 8}[i], rows[i].endHour = rows[i].startHour + 2;
  });
  const int64_t midnight = wednesday - 12 * hour;
  for (const auto& [hourNow, start] : {std::pair(12, 20), {21, 20}, {23, 24 + 8}, {7, 8}}) {
    TimeManager::SetUTCStandard(midnight + hourNow * hour);
    EXPECT_EQ(orderOf(ESchedule::HotTimeEvent).startTime, midnight + start * hour) << hourNow;
  }
}

struct SchedulePlayed : Playing {};

TEST_F(SchedulePlayed, ListsTheContentsAndKeepsToTheChosenClock) {
  const KoreanZone zone;
  open(PopupType::SCHEDULE), picture("schedule");
  const std::vector<ScheduleRow> rows = scheduleRows();
  for (const ScheduleRow& row : rows | std::views::take(2)) {  // these are in view
    EXPECT_TRUE(shows(row.title));
    EXPECT_TRUE(shows(row.lines.at(0).value)) << row.title;
  }
  std::vector<std::string> titles;
  for (const ScheduleRow& row : rows) titles.push_back(row.title);
  EXPECT_THAT(titles, testing::Contains("Tournament"));
  EXPECT_THAT(titles, testing::Contains("Lottery"));
  const auto hotHours = [] {
    const auto rows = scheduleRows();
    return std::ranges::find(rows, "Hot Time", &ScheduleRow::title)->lines.at(1).value;
  };
  EXPECT_TRUE(shows("01/01 (Thu) 09 : 00")) << "the season of badges, by the device's clock";
  EXPECT_EQ(hotHours(), "04 : 00 ~ 06 : 00");
  tap("Anchor/utc"), picture("schedule_utc");
  EXPECT_TRUE(shows("01/01 (Thu) 00 : 00"));
  EXPECT_EQ(hotHours(), "19 : 00 ~ 21 : 00");
  dragBy("Anchor/touch", {0, 300}), picture("schedule_below");
  back(), open(PopupType::SCHEDULE);
  EXPECT_TRUE(shows("01/01 (Thu) 00 : 00"));
}

struct ScheduleInKorean : Playing {
  ScheduleInKorean() { language = "kr", account = servers::AccountKind::hoarder; }
};
TEST_F(ScheduleInKorean, FitsItsWindow) { open(PopupType::SCHEDULE), picture("schedule_kr"); }

TEST_F(SchedulePlayed, ShowsTheWarAndTheArenaByTheSameTable) {
  InterleagueManager& league = InterleagueManager::instance();
  const int64_t now = servers().clock.now();
  for (int32_t state = war_state::ready; state <= war_state::final; ++state)
    league._warTimeTable[state] = now - hour + state * 2 * hour;
  league._warMapId = 1;
  std::string hours;  // of the first one's matches
  for (const auto& [mode, title] : {std::pair(war_mode::SINGLE, "National War"),
                                    {war_mode::FACTION_BATTLE, "Faction Battle"},
                                    {war_mode::MATCHUP_ARENA, "Match-up Arena"}}) {
    league._warMode = mode;
    const auto rows = scheduleRows();
    ASSERT_EQ(std::ranges::count(rows, title, &ScheduleRow::title), 1) << title;
    const std::string matches = std::ranges::find(rows, title, &ScheduleRow::title)->lines.at(2).value;
    if (hours.empty()) hours = matches;
    EXPECT_THAT(matches, testing::EndsWith(hours)) << title;
  }
}

}  // namespace
