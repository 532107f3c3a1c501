// When each of the lobby's timed contents is to be shown next, worked out of what the servers have told.
#pragma once

#include <optional>
#include <vector>

#include "data/records/tournament_records.h"

struct HOTTIME_SETTING;
struct rizoduv_auction_product;

enum class ESchedule {
  NationalWar,
  InterLeague,  // not shown: there is no order for it
  LotteryEvent,
  LeagueTournament,
  HotTimeEvent,
  RizOduvAuction,
  Tournament,
  FinalTournament,
  Badge,
  OddRanking,
  IngameQuest,
  WorldRun,
  Guild,
  GuildRaid,
  TournamentBetting,
  LpBurning,
  MatchUpArena
};

// What to show of a content. Times are seconds since 1970; with a start or an end of 0 there is nothing to
// show.
struct ScheduleOrder {
  int64_t startTime = 0, endTime = 0;
  ESchedule eSchedule = ESchedule::NationalWar;
};

struct LeagueTournamentDay {
  int64_t targetUTC = 0;  // midnight of the day that the times of `info` count from
  SCHEDULE_LEAGUE_TOURNAMENT_TIME_INFO info;
};
// The days whose final is not over, in the order of their registration.
std::vector<LeagueTournamentDay> leagueTournamentDays();
bool isLeagueTournamentHidden();                       // because it would begin in the first ladder round
std::vector<const HOTTIME_SETTING*> comingHotTimes();  // whose days are on or begin within a week
std::vector<const rizoduv_auction_product*> comingAuctions();  // those that have not begun, by their start

std::vector<ScheduleOrder> scheduleOrders();  // one for each content that is shown, in a fixed sequence
// Whether something runs or starts within a week. Only that is shown.
bool IsInViewTime(int64_t startTime, int64_t endTime);
std::vector<ScheduleOrder> ordersInView();  // by their start
