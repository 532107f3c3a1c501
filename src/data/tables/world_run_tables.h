// The world run: its maps, missions, blocks, cards and rewards.
#pragma once

#include "data/tables/table.h"

struct BLOCK_REWARD_RUN_INFO;
struct BLOCK_RUN_INFO;
struct BUFF_RUN_INFO;
struct CARD_RUN_INFO;
struct CREATE_RUN_INFO;
struct MAP_RUN_INFO;
struct MISSION_RUN_INFO;
struct RANK_REWARD_RUN_INFO;
struct STAGE_GROUP_RUN_INFO;
struct STAGE_REWARD_RUN_INFO;

class WorldRunTables {
 public:
  void LoadWorldRun() const;  // reads now what would else be read in the middle of the run

  int32_t GetRankRewardRunLast() const;  // the last rank that is paid, or -1
  const RANK_REWARD_RUN_INFO* FindRankRewardRunInfo(int32_t rank) const;
  const STAGE_REWARD_RUN_INFO* FindStageRewardRunInfo(int32_t stageMax) const;
  const BLOCK_REWARD_RUN_INFO* FindBlockRewardRunInfo(int32_t stageMax) const;

  data::TableList<STAGE_GROUP_RUN_INFO> StageGroupRunInfos;
  data::TableList<MISSION_RUN_INFO> MissionRunInfos;
  data::TableList<BLOCK_RUN_INFO> BlockRunInfos;
  data::TableList<CREATE_RUN_INFO> CreateRunInfos;
  data::TableList<MAP_RUN_INFO> MapRunInfos;
  data::TableList<CARD_RUN_INFO> CardRunInfos;
  data::TableList<BUFF_RUN_INFO> BuffRunInfos;
  data::TableList<RANK_REWARD_RUN_INFO> RankRewardRunInfos;    // from the best rank on
  data::TableList<STAGE_REWARD_RUN_INFO> StageRewardRunInfos;  // from the last stage on
  data::TableList<BLOCK_REWARD_RUN_INFO> BlockRewardRunInfos;  // from the last stage on

 protected:
  WorldRunTables();
  ~WorldRunTables();
};
