/*
 * Holds the world run's tables and finds the reward row for a rank or a stage. The constructor
 * attaches sorting to the reading of the reward tables, and the finders depend on it: they take
 * the first row that fits, which is the closest one only in that order. Ranks sort upward, stages
 * downward.
 */
#include "data/tables/world_run_tables.h"

#include "data/records/rows_world_run.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::firstWhere;

WorldRunTables::WorldRunTables() {
  // This only reports: a map with a precipice at index 1 is logged and kept. The size test comes
  // first because a map may have fewer than two blocks.
  MapRunInfos.afterReading([](std::vector<MAP_RUN_INFO>& maps) {
    for (const MAP_RUN_INFO& map : maps)
      if (map.blockRunIDs.size() > 1 && map.blockRunIDs[1] == BLOCK_RUN_INFO::BLOCK::BLOCK_PRECIPICE)
        engine::logError("낭떠러지 블록 첫번째 인덱스에 세팅된 맵 ID : " + std::to_string(map.ID));
  });
  // Rising order also lets GetRankRewardRunLast read the last paid rank from the final row.
  RankRewardRunInfos.afterReading([](std::vector<RANK_REWARD_RUN_INFO>& rows) {
    std::ranges::sort(rows, {}, &RANK_REWARD_RUN_INFO::rankMax);
  });
  StageRewardRunInfos.afterReading([](std::vector<STAGE_REWARD_RUN_INFO>& rows) {
    std::ranges::sort(rows, std::greater(), &STAGE_REWARD_RUN_INFO::stageMax);
  });
  BlockRewardRunInfos.afterReading([](std::vector<BLOCK_REWARD_RUN_INFO>& rows) {
    std::ranges::sort(rows, std::greater(), &BLOCK_REWARD_RUN_INFO::stageMax);
  });
}

WorldRunTables::~WorldRunTables() = default;

void WorldRunTables::LoadWorldRun() const {
  const std::initializer_list<const data::TableBase*> tables{
      &StageGroupRunInfos, &MissionRunInfos, &BlockRunInfos,      &CreateRunInfos,      &MapRunInfos,
      &CardRunInfos,       &BuffRunInfos,    &RankRewardRunInfos, &StageRewardRunInfos, &BlockRewardRunInfos};
  for (const data::TableBase* table : tables) table->load();
}

int32_t WorldRunTables::GetRankRewardRunLast() const {
  // An empty table gives the index -1, for which at() returns null.
  const RANK_REWARD_RUN_INFO* last = RankRewardRunInfos.at(std::ssize(RankRewardRunInfos) - 1);
  return last ? last->rankMax : -1;
}

const RANK_REWARD_RUN_INFO* WorldRunTables::FindRankRewardRunInfo(int32_t rank) const {
  // A row covers the ranks after the previous rankMax up to its own: with 1, 3 and 10, rank 2 gets
  // the row of 3, and rank 11 gets null.
  return firstWhere(RankRewardRunInfos, [&](const RANK_REWARD_RUN_INFO& row) { return row.rankMax >= rank; });
}

const STAGE_REWARD_RUN_INFO* WorldRunTables::FindStageRewardRunInfo(int32_t stageMax) const {
  // In falling order the first hit is the highest stage reached: with 10, 5 and 1, stage 7 gets
  // the row of 5, and stage 0 gets null.
  return firstWhere(StageRewardRunInfos,
                    [&](const STAGE_REWARD_RUN_INFO& row) { return row.stageMax <= stageMax; });
}

const BLOCK_REWARD_RUN_INFO* WorldRunTables::FindBlockRewardRunInfo(int32_t stageMax) const {
  return firstWhere(BlockRewardRunInfos,
                    [&](const BLOCK_REWARD_RUN_INFO& row) { return row.stageMax <= stageMax; });
}
