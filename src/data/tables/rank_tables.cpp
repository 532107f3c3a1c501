/*
 * Finds rewards and honours for ranks and scores. Rewards are held by ranges, so they are searched
 * row by row and the first fitting row wins, while honours and boasts are found by key. The asset
 * table can be switched to a week's own file.
 */
#include "data/tables/rank_tables.h"

#include "data/records/rank_rules.h"
#include "data/records/rows_mission.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_rank.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::by;

RankTables::RankTables()
    : _rankRewardAssetInfoMap(by<&RANK_REWARD_ASSET_INFO::rank_id>),
      _hallofFameReward("HallofFame_Reward"),
      _evenRankingReward("even_rank_reward"),
      _honorRewardMap(by<&HONOR_REWARD::rankHonorIdx>),
      _boastDataInfoMap(by<&BOAST_DATA_INFO::index>) {
  // Puts the last row of the file first, each time the rows have been read.
  _hallofFameList.afterReading([](std::vector<HALL_OF_FAME_DATA>& rows) { std::ranges::reverse(rows); });
}

RankTables::~RankTables() = default;

const RANK_REWARD_ASSET_INFO* RankTables::GetRankRewardAssetInfo(int32_t rank) const {
  return data::firstWhere(_rankRewardAssetInfoMap,
                          [&](const RANK_REWARD_ASSET_INFO& row) { return holdsRank(row, rank); });
}

const RANK_REWARD_INFO* RankTables::GetContainsRankRewardInfo(int64_t score, int64_t rank) const {
  const RANK_REWARD_INFO* found = nullptr;
  // A rank of 0 or less counts as none and leaves the choice to the score.
  if (rank > 0)
    found = data::firstWhere(_rankRewardInfoMap,
                             [&](const RANK_REWARD_INFO& row) { return holdsRank(row, rank); });
  // A negative score is treated as 0, so it can still fit the lowest row.
  score = std::max<int64_t>(score, 0);
  if (!found)
    found = data::firstWhere(_rankRewardInfoMap, [&](const RANK_REWARD_INFO& row) {
      // Only rows without a rank, marked by -1, count for scores. Both ends are included, and a
      // score_max of -1 leaves the top open.
      return row.rank_min == -1 && row.score_min <= score && (row.score_max == -1 || score <= row.score_max);
    });
  if (!found) engine::logError("resultValue == null");
  return found;
}

const HONOR_REWARD* RankTables::GetHonorReward(int32_t rankHonorIdx) const {
  return _honorRewardMap.find(rankHonorIdx);
}

const BOAST_DATA_INFO* RankTables::GetBoastDataInfo(int32_t index) const {
  return _boastDataInfoMap.find(index);
}

void RankTables::LoadRankRewardAssetInfo(int64_t thisWeekTime) {
  _rankRewardAssetInfoMap.readFrom(
      {data::fileOfWeek("rankreward_asset", "rankreward_asset_{0}", thisWeekTime)});
}
