#include "rules/ladder_grades.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "data/tables/season_groups.h"
#include "rules/refusal.h"
#include "text/format.h"

namespace ladder {

namespace {
const USER_GAME_RECORD& record() { return global().gameRecordInfo; }
}  // namespace

bool IsSubGradeActive(int32_t grade) {
  using GRADE = Define::RANK_LADDER_GROUP_GRADE;
  return grade != GRADE::RANK_LADDER_GROUP_GENIUS && grade != GRADE::RANK_LADDER_GROUP_CHALENGER &&
         grade != GRADE::RANK_LADDER_GROUP_MASTER && grade != GRADE::RANK_LADDER_GROUP_BATCH;
}

// Points that belong to a grade without steps have none either, although the grade may not follow them yet.
bool IsCurrentSubGradeActive() {
  return IsSubGradeActive(record().ladder_grade) && CurrentLadderSubGrade() > 0;
}
bool IsLadderNewbie() { return record().ladderType == Define::LADDER_TYPE_NEWBIE; }
bool isBanned() { return record().ladderBan > 0; }
Refusal whyIsBanned() { return isBanned() ? Refusal::toast("rank_ban_cannot_use") : Refusal(); }

Refusal whyNoGuildMatch(int64_t ladderMatches) {
  return ladderMatches < USER_GAME_RECORD::placementMatches ? Refusal::toast("cannot_guild_match")
                                                            : Refusal();
}

Refusal whyNotVeyMall() {
  if (isBanned()) return whyIsBanned();
  return record().isBeingPlaced() ? Refusal::toast("cannot_use_rizoduv") : Refusal();
}

int32_t shownGrade(const USER_GAME_RECORD& record) {
  return record.isBeingPlaced() ? int32_t(Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BATCH)
                                : record.ladder_grade;
}

bool hasLeagueGrade() {
  using GRADE = Define::RANK_LADDER_GROUP_GRADE;
  return record().ladder_grade > GRADE::RANK_LADDER_GROUP_NONE &&
         record().ladder_grade <= GRADE::RANK_LADDER_GROUP_BRONZE;
}

int32_t subGradeAt(int32_t grade, int32_t season, int64_t ladderPoint) {
  const auto* step = IsSubGradeActive(grade) ? GetLadderPointRewardInfo(season, ladderPoint) : nullptr;
  return step ? step->ladderSubGrade : 0;
}

int32_t CurrentLadderSubGrade() {
  const Schedules::Round* round = schedules().GetCurrentScheduleInfo();
  return subGradeAt(record().ladder_grade, round ? round->season : 0, record().ladder_point);
}

int64_t newbieSeasonEnd() {
  const int64_t end = std::ranges::max(schedules()._newbieSchedule, {}, &Schedules::Round::endTime).endTime;
  return end > now() ? end : 0;
}

int32_t lastNumberedRank(int32_t ladderType) { return ladderType == Define::LADDER_TYPE_NEWBIE ? 30 : 100; }

std::string shareText(int64_t rank, int64_t people, int64_t points) {
  if (rank >= people || points < 1) return "100%";
  if (rank < 1) return "-";
  return text::format("{0:F2}%", 100.0 * static_cast<double>(rank) / static_cast<double>(people));
}

const LADDER_POINT_REWARD* GetLadderPointRewardInfo(int32_t season, int64_t ladderPoint) {
  const auto steps = tables().CurrentSeasonLadderPointRewardInfos(season);
  for (size_t i = 0; i < steps.size(); ++i)
    if (i + 1 == steps.size() || ladderPoint < steps[i + 1].LP) return &steps[i];
  return nullptr;
}

const LADDER_POINT_REWARD* NextLadderPointRewardInfo(int32_t season, int64_t ladderPoint) {
  const auto steps = tables().CurrentSeasonLadderPointRewardInfos(season);
  for (size_t i = 1; i < steps.size(); ++i)
    if (ladderPoint < steps[i].LP) return &steps[i];
  return steps.empty() ? nullptr : &steps.back();
}

int32_t GetHardcoreRewardSeason(int32_t season) {
  return data::latestSeason(tables().HardcoreRewards, season);
}

int32_t hardcoreRankLimit(int32_t season, int32_t withoutRewards) {
  const auto rows = tables().HardcoreRewards.find(GetHardcoreRewardSeason(season));
  return rows.empty() ? withoutRewards : std::ranges::max(rows, {}, &HARDCORE_REWARD_DATA::minRank).minRank;
}

}  // namespace ladder
