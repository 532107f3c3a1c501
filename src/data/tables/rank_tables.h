// Rankings beside the ladder, their rewards, and the honours that rankers are seen with.
#pragma once

#include "data/tables/table.h"

struct BOAST_DATA_INFO;
struct HALL_OF_FAME_DATA;
struct HONOR_REWARD;
struct ODD_RANK_REWARD;
struct RANKER_CHOOSE_PLAYER;
struct RANKER_FRAME_EFFECT;
struct RANKER_HONOR_REWARD;
struct RANKER_INGAME_CHAR_EFFECT;
struct RANKER_INGAME_HUD_EFFECT;
struct RANKER_LANDMARK_EFFECT;
struct RANKER_MISSION_INFO;
struct RANK_INFO;
struct RANK_REWARD_ASSET_INFO;
struct RANK_REWARD_INFO;
struct SingleRewardRow;

class RankTables {
 public:
  const RANK_REWARD_ASSET_INFO* GetRankRewardAssetInfo(int32_t rank) const;
  // The reward for the rank or, when no row has that rank, for the score.
  const RANK_REWARD_INFO* GetContainsRankRewardInfo(int64_t score, int64_t rank) const;
  const HONOR_REWARD* GetHonorReward(int32_t rankHonorIdx) const;
  const BOAST_DATA_INFO* GetBoastDataInfo(int32_t index) const;

  // A week may have rewards of its own: `thisWeekTime` is its start, 0 for none.
  void LoadRankRewardAssetInfo(int64_t thisWeekTime);

  data::TableRecord<RANK_INFO> _rankInfo;
  data::TableMap<RANK_REWARD_ASSET_INFO> _rankRewardAssetInfoMap;
  std::vector<RANK_REWARD_INFO> _rankRewardInfoMap;    // no file fills it
  data::TableList<HALL_OF_FAME_DATA> _hallofFameList;  // the latest first
  data::TableRecord<SingleRewardRow> _hallofFameReward;
  data::TableList<ODD_RANK_REWARD> _listOddRankingReward;  // for odd ranks
  data::TableRecord<ODD_RANK_REWARD> _evenRankingReward;   // for every even one
  data::TableList<RANKER_MISSION_INFO> RankerList;

  data::TableMap<HONOR_REWARD> _honorRewardMap;  // by ladder grade
  data::TableMap<BOAST_DATA_INFO> _boastDataInfoMap;
  data::TableList<RANKER_LANDMARK_EFFECT> _rankerLandMark;
  data::TableList<RANKER_FRAME_EFFECT> _rankerFrameEffect;
  data::TableList<RANKER_INGAME_HUD_EFFECT> _rankerIngameHudEffect;
  data::TableList<RANKER_CHOOSE_PLAYER> _rankerChoosePlayerEffect;
  data::TableList<RANKER_INGAME_CHAR_EFFECT> _rankerIngameCharEffect;
  data::TableList<RANKER_HONOR_REWARD> _rankerHonorRewardEffect;

 protected:
  RankTables();
  ~RankTables();
};
