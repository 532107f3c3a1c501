#include <gmock/gmock.h>

#include <ranges>

#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/schedules.h"
#include "commerce/auction/vey_auction.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "lobby/burning/burning.h"
#include "missions/board/mission_manager.h"
#include "society/rankings/odd_season.h"
#include "society/schedule/lottery_schedule.h"
#include "society/schedule/schedule_rows.h"
#include "testing/device_zone.h"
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
    info.userCount = 16;
    info.registStartTime = hour;
    info.finalEndTime = 20 * hour;
    info.startWeek = (first + 1) % 7;
    return wednesday / day * day + (first - 3) * day;
  }
};

TEST_F(ScheduleOrders, ShowWhatRunsOrStartsWithinAWeekByItsStart) {
  oddSeason().OddRankingSchedule.runStartTime = wednesday + week + 1;
  oddSeason().OddRankingSchedule.rewardEndTime = wednesday + 2 * week;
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
  TimeManager::SetUTCStandard(midnight + 6 * day);
  EXPECT_EQ(orderOf(ESchedule::LeagueTournament).startTime, 0);
}

TEST_F(ScheduleOrders, ALeagueTournamentGoesOnOverTheWeeksEnd) {
  const int64_t midnight = planLeagueTournament();
  auto& info = (*schedules()._scheduleLeagueTournamentTimeInfos)[0];
  info.startWeek = (info.startWeek + 5) % 7;  // the day before the week begins
  info.registStartTime = 23 * hour;
  info.finalEndTime = 25 * hour;
  TimeManager::SetUTCStandard(midnight + hour - 1);
  EXPECT_EQ(orderOf(ESchedule::LeagueTournament).startTime, midnight - hour);
  TimeManager::SetUTCStandard(midnight + hour);
  EXPECT_EQ(orderOf(ESchedule::LeagueTournament).startTime, midnight + 6 * day + 23 * hour);
}

TEST_F(ScheduleOrders, ALeagueTournamentIsHiddenIfItWouldBeginInTheFirstLadderRound) {
  const int64_t midnight = planLeagueTournament();
  TimeManager::SetUTCStandard(midnight + hour);
  auto& round = schedules()._geniusSchedule[0];
  round.startTime = midnight + day + hour;
  round.endTime = midnight + week;
  EXPECT_NE(orderOf(ESchedule::LeagueTournament).startTime, 0);
  --round.startTime;
  EXPECT_EQ(orderOf(ESchedule::LeagueTournament).startTime, 0);
}

TEST_F(ScheduleOrders, TheLastBettingThatIsOpenCounts) {
  using Type = Define::ETournamentBettingType;
  auto& times = schedules()._scheduleTournamentTimeInfo.emplace();
  times.roundBettingType = Type::LadderPoint;
  times.timestampRoundBettingStartBegin = 10;
  times.timestampRoundBettingResultEnd = wednesday + 1;
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, 10);
  auto& final = schedules()._scheduleFinalTournamentTimeInfo.emplace();
  final.winloseBettingType = Type::BettingChip;
  final.timestampWinloseBettingStartBegin = 20;
  final.timestampWinloseBettingResultEnd = wednesday + 1;
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, 20);
  TimeManager::SetUTCStandard(wednesday + 1);
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, 0);
}

TEST_F(ScheduleOrders, ABettingFarAheadHidesNoneThatRuns) {
  using Type = Define::ETournamentBettingType;
  auto& times = schedules()._scheduleTournamentTimeInfo.emplace();
  times.roundBettingType = times.winnerBettingType = Type::LadderPoint;
  times.timestampRoundBettingStartBegin = 10;
  times.timestampRoundBettingResultEnd = wednesday + 1;
  times.timestampWinnerBettingStartBegin = wednesday + week;
  times.timestampWinnerBettingResultEnd = wednesday + 2 * week;
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, wednesday + week);
  ++times.timestampWinnerBettingStartBegin;
  EXPECT_EQ(orderOf(ESchedule::TournamentBetting).startTime, 10);
}

TEST_F(ScheduleOrders, ATournamentStaysUntilItsLastMatchIsOver) {
  auto& cup = schedules()._scheduleTournamentTimeInfo.emplace();
  cup.timestampForStageEnd = {40, 30, 20, 10};
  EXPECT_EQ(orderOf(ESchedule::Tournament).endTime, 40);
  auto& final = schedules()._scheduleFinalTournamentTimeInfo.emplace();
  final.timestampForStageEnd = {10, 20, 30};
  EXPECT_EQ(orderOf(ESchedule::FinalTournament).endTime, 30);
}

TEST_F(ScheduleOrders, GuildMatchesBeginWithTheWeeksFirstHours) {
  auto& week = guild()._guildSchedule.emplace();
  week.thisWeekStartTime = wednesday;
  week.matchableSeconds = {{{-1, -1}, {hour, 2 * hour}, {5 * hour, 6 * hour}, {-1, -1}}};
  EXPECT_EQ(orderOf(ESchedule::Guild).startTime, wednesday + hour);
}

TEST_F(ScheduleOrders, LeaguePointsMayBurnOnlyOnce) {
  SCHEDULE_LP_BURNNING& burning = lpBurning().LpBurningSchedule;
  burning = {._startTime1st = wednesday + hour, ._endTime1st = wednesday + 2 * hour};
  EXPECT_THAT(shown(), testing::ElementsAre(ESchedule::LpBurning));
  burning = {._startTime2nd = wednesday + hour, ._endTime2nd = wednesday + 2 * hour};
  EXPECT_THAT(shown(), testing::ElementsAre(ESchedule::LpBurning));
}

TEST_F(ScheduleOrders, LeaguePointsBurnInViewAWeekAhead) {
  lpBurning().LpBurningSchedule = {1, wednesday + week, wednesday + 2 * week, wednesday + week + day,
                                   wednesday + 3 * week};
  EXPECT_EQ(orderOf(ESchedule::LpBurning).endTime, wednesday + 3 * week);
  TimeManager::SetUTCStandard(wednesday - 1);
  EXPECT_EQ(orderOf(ESchedule::LpBurning).endTime, 0);
}

TEST_F(ScheduleOrders, AHotTimeIsTodaysNextElseTheRunningOneElseTomorrows) {
  DataManager::get()._hottime_Setting_list.afterReading([](std::vector<HOTTIME_SETTING>& rows) {
    rows.resize(3, rows.at(0));
    for (size_t i = 0; i < 3; ++i) {
      rows[i].startHour = std::array{11, 20, 8}[i];
      rows[i].endHour = rows[i].startHour + 2;
    }
  });
  const int64_t midnight = wednesday - 12 * hour;
  for (const auto& [hourNow, start] : {std::pair(12, 20), {21, 20}, {23, 24 + 8}, {7, 8}}) {
    TimeManager::SetUTCStandard(midnight + hourNow * hour);
    EXPECT_EQ(orderOf(ESchedule::HotTimeEvent).startTime, midnight + start * hour) << hourNow;
  }
}

TEST_F(ScheduleOrders, AHotTimeDoesNotComeAgainAfterItsLastDay) {
  const int64_t midnight = wednesday - 12 * hour;
  DataManager::get()._hottime_Setting_list.afterReading([&](std::vector<HOTTIME_SETTING>& rows) {
    rows.at(0).startHour = 8;
    rows[0].endHour = 10;
    rows[0].endTime = midnight + day;
  });
  EXPECT_EQ(orderOf(ESchedule::HotTimeEvent).startTime, midnight + 8 * hour);
}

TEST_F(ScheduleOrders, HotTimesAreListedByTheDevicesClockWhileTheyLast) {
  DataManager::get()._hottime_Setting_list.afterReading([](std::vector<HOTTIME_SETTING>& rows) {
    rows.resize(3, rows.at(0));
    rows[0].endTime = wednesday;
    rows[1].startHour = 15;
    rows[1].endHour = 24;
    rows[2].startTime = wednesday + week;
  });
  const auto hours = [] {
    std::vector<std::string> hours;
    for (const ScheduleRow& row : scheduleRows())
      if (row.icon == "lobby/ico_fire")
        for (const auto& line : row.lines | std::views::drop(1)) hours.push_back(line.value);
    return hours;
  };
  for (const auto& [zone, listed] : {std::pair("UTC0", "15 : 00 ~ 24 : 00"),
                                     {"KST-9", "00 : 00 ~ 09 : 00"},
                                     {"IST-5:30", "20 : 30 ~ 05 : 30"},
                                     {"NST3:30", "11 : 30 ~ 20 : 30"},
                                     {"EST5", "10 : 00 ~ 19 : 00"}}) {
    const DeviceZone device(zone);
    EXPECT_THAT(hours(), testing::ElementsAre(listed)) << zone;
  }
}

struct SchedulePlayed : Playing {};

TEST_F(SchedulePlayed, ListsTheContentsAndKeepsToTheChosenClock) {
  const KoreanZone zone;
  servers().replace("/middleware/lottery/schedule", [](const servers::WebRequest&) {
    return servers::success(
        {{"schedule",
          {{"startTime", servers::isoText(wednesday)}, {"endTime", servers::isoText(wednesday + day)}}}});
  });
  WebNetworkMgr::SendScheduleInfo();
  pass(0.1);
  open(PopupType::SCHEDULE);
  picture("schedule");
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
    return std::ranges::find(rows, "Happy hour", &ScheduleRow::title)->lines.at(1).value;
  };
  EXPECT_EQ(std::ranges::find(rows, "Happy hour", &ScheduleRow::title)->lines.at(0).value, "1/1 ~ 12/31");
  EXPECT_TRUE(shows("01/01 (Thu) 09 : 00")) << "the season of badges, by the device's clock";
  EXPECT_EQ(hotHours(), "04 : 00 ~ 06 : 00");
  tap("Anchor/utc");
  picture("schedule_utc");
  EXPECT_TRUE(shows("01/01 (Thu) 00 : 00"));
  EXPECT_EQ(hotHours(), "19 : 00 ~ 21 : 00");
  dragBy("Anchor/touch", {0, 300});
  picture("schedule_below");
  back();
  open(PopupType::SCHEDULE);
  EXPECT_TRUE(shows("01/01 (Thu) 00 : 00"));
}

void planWar(int64_t begin) {
  InterleagueManager& league = InterleagueManager::instance();
  for (int32_t state = war_state::ready; state <= war_state::final; ++state)
    league._warTimeTable[state] = begin + state * 2 * hour;
  league._warMapId = 1;
}

struct FullSchedule : Playing {
  // All that can run at once: the war and the arena can't.
  static void runAll() {
    const int64_t begin = now() - hour;
    planWar(begin);
    InterleagueManager::instance()._warMode = war_mode::SINGLE;
    Schedules& all = schedules();
    TEAM_TAG_TOURNAMENT& tag = all._teamTagInfo._teamTagTournament;
    tag._teamTagStartTime = begin;
    tag._teamTagEndTime = begin + day;
    tag._rewardStartTime = begin + 2 * day;
    tag._rewardEndTime = begin + 3 * day;
    tag._mapID = 1;
    lotteryEvent().schedule = {{begin}, {begin + day}};
    all._geniusSchedule[0] = {.endTime = now() + hour};  // a longer one would hide the league tournament
    auto& league = all._scheduleLeagueTournamentTimeInfos.emplace()[0];
    league = {.userCount = 16, .startWeek = TimeManager::NowDayOfWeek()};
    league.registStartTime = 19 * hour;
    league.registEndTime = 20 * hour;
    league.round8StartTime = 20 * hour;
    league.round8EndTime = 21 * hour;
    league.finalStartTime = 22 * hour;
    league.finalEndTime = 23 * hour;
    for (const int start : {1, 2, 3}) {
      auto& product = veyAuctions()._rizoduvAuctionProducts.emplace_back();
      product.auction_start = {begin + start * day};
      product.auction_end = {begin + start * day + hour};
    }
    const auto plan = [&](auto& times) {
      times.timestampForRegistrationBegin = begin;
      times.timestampForRegistrationEnd = begin + hour;
      times.timeForWaiting.fill(60);
      times.timestampForStageBegin.fill(begin + day);
      times.timestampForStageEnd.fill(begin + 2 * day);
      times.timestampForShowResultBegin = begin + 2 * day;
      times.timestampForShowResultEnd = begin + 3 * day;
    };
    const auto bet = [&](int64_t& startBegin, int64_t& startEnd, int64_t& resultBegin, int64_t& resultEnd) {
      startBegin = begin;
      startEnd = begin + day;
      resultBegin = begin + 2 * day;
      resultEnd = begin + 3 * day;
    };
    using Bet = Define::ETournamentBettingType;
    auto& cup = all._scheduleTournamentTimeInfo.emplace();
    plan(cup);
    cup.roundBettingType = Bet::LadderPoint;
    cup.winnerBettingType = Bet::BettingChip;
    bet(cup.timestampRoundBettingStartBegin, cup.timestampRoundBettingStartEnd,
        cup.timestampRoundBettingResultBegin, cup.timestampRoundBettingResultEnd);
    bet(cup.timestampWinnerBettingStartBegin, cup.timestampWinnerBettingStartEnd,
        cup.timestampWinnerBettingResultBegin, cup.timestampWinnerBettingResultEnd);
    auto& final = all._scheduleFinalTournamentTimeInfo.emplace();
    plan(final);
    final.winloseBettingType = Bet::BettingChip;
    bet(final.timestampWinloseBettingStartBegin, final.timestampWinloseBettingStartEnd,
        final.timestampWinloseBettingResultBegin, final.timestampWinloseBettingResultEnd);
    const int64_t over = begin + day;
    oddSeason().OddRankingSchedule = {1, begin, over, over, over + hour, over + hour, over + day};
    all.worldRunSchedule = {1, begin, over, over, over + hour, over + hour, over + day};
    MissionInfo quests;
    quests.full_start_time = begin;
    quests.full_end_time = begin + day;
    quests.complete.value = 5;
    missionManager()._ingameQuestMissionInfoList = {std::make_shared<const MissionInfo>(quests)};
    all.UserGuildRaidSchedule = {.season = 1,
                                 .startTime = begin,
                                 .runTime = begin + day,
                                 .coolTime = begin + day,
                                 .rewardTime = begin + 2 * day};
    lpBurning().LpBurningSchedule = {1, begin, begin + hour, begin + day, begin + day + hour, 200, 50};
  }
  void lookThrough() {
    runAll();
    open(PopupType::SCHEDULE);
    const std::vector<ScheduleRow> rows = scheduleRows();
    EXPECT_EQ(rows.size(), 16u);
    EXPECT_TRUE(shows(rows.at(1).title)) << "the list begins at its top while more rows are made";
    for (int page = 10; page < 22; ++page) {
      picture("schedule_" + language + std::to_string(page));
      dragBy("Anchor/touch", {0, 330});
    }
  }
};
struct FullScheduleInKorean : FullSchedule {
  FullScheduleInKorean() { language = "kr"; }
};
TEST_F(FullSchedule, FitsItsWindow) {
  lookThrough();
  const auto rows = scheduleRows();
  EXPECT_EQ(std::ranges::find(rows, "Final tournament", &ScheduleRow::title)->lines.at(1).caption, "Game 1");
}
TEST_F(FullScheduleInKorean, FitsItsWindow) { lookThrough(); }

TEST_F(SchedulePlayed, ShowsTheWarAndTheArenaByTheSameTable) {
  planWar(now() - hour);
  InterleagueManager& league = InterleagueManager::instance();
  std::string hours;  // of the first one's matches
  for (const auto& [mode, title] : {std::pair(war_mode::SINGLE, "National war"),
                                    {war_mode::FACTION_BATTLE, "Faction battle"},
                                    {war_mode::MATCHUP_ARENA, "Match-up arena"}}) {
    league._warMode = mode;
    const auto rows = scheduleRows();
    ASSERT_EQ(std::ranges::count(rows, title, &ScheduleRow::title), 1) << title;
    const std::string matches = std::ranges::find(rows, title, &ScheduleRow::title)->lines.at(2).value;
    if (hours.empty()) hours = matches;
    EXPECT_THAT(matches, testing::EndsWith(hours)) << title;
  }
}

}  // namespace
