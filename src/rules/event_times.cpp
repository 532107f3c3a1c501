#include "rules/event_times.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/web_data_manager.h"
#include "core/player_options.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/rank_rules.h"
#include "data/records/rows_channel.h"
#include "data/records/web_guild.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"

namespace util {

std::vector<TimeWindow> guildMatchTimes(const GuildWeekRankInfo& week) {
  std::vector<TimeWindow> times;
  for (const auto& [start, end] : week.matchableSeconds) {
    if (start == -1) break;
    times.push_back({week.thisWeekStartTime + start, week.thisWeekStartTime + end});
  }
  return times;
}

int64_t guildRewardTime(const GuildWeekRankInfo& week) {
  return week.thisWeekEndTime + week.rewardHour * TimeManager::HOUR_SEC;
}

bool IsUniverseTime() {
  const CHANNEL_OPEN_INFO& hours = *tables()._channelOpenInfo;
  const int64_t second = now() - TimeManager::NowDayTime();
  return hours.isUseUniverseChannel != 1 || std::ranges::any_of(hours.universePhase, [&](const auto& phase) {
           return CheckInTime(phase.startSecond, phase.endSecond, second);
         });
}

std::string GetRemainTime(int64_t seconds, std::string_view daysKey) {
  return strings().TimeToStringKey(seconds, daysKey, false);
}

bool IsNeedLadderRankRewardRequest() {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  const LADDER_SCHEDULE_INFO* current = schedules().GetCurrentScheduleInfo();
  if (!current) return record.ladderType == Define::LADDER_TYPE_NEWBIE;
  const int64_t season = record.rewardLadderSeason, round = record.rewardLadderRound;
  if (current->season == season) return current->round != round + 1;
  const int64_t finalRound = std::ssize(schedules()._currentSchedule());
  const bool wasFinalRound = finalRound > 0 && round == finalRound;
  const bool isNextSeasonsFirst = current->season == season + 1 && current->round == 1;
  return !wasFinalRound || !isNextSeasonsFirst;
}

void SendGetLadderRankerInfo() {
  const auto lastRound = int32_t(schedules()._geniusSchedule.size());
  if (const auto* current = schedules().GetCurrentGeniusScheduleInfo())
    WebDataManager::instance().SendGetLadderRankerInfo(current->season - 1, lastRound);
  else
    WebDataManager::instance()._ladderRankerInfo.reset();
}

std::string ChangeRankerLandMark(std::string landmark, int32_t ladderType, int32_t rank, bool isMyInfo) {
  if (ladderType != Define::LADDER_TYPE_NORMAL || rank < 1 || (isMyInfo && !options::rankerLandmarks))
    return landmark;
  for (const RANKER_LANDMARK_EFFECT& row : tables()._rankerLandMark)
    if (holdsRank(row, rank)) return row.landMarkPrefabName.str();
  return landmark;
}

}  // namespace util
