// The ladder: its groups, the points that lead from grade to grade, and what each season pays. Also the
// damage ladder, whose scores the table counts in units of 10,000.
#pragma once

#include "data/tables/table.h"

struct LADDER_POINT_REWARD;
struct LADDER_RANK_REWARD_INFO;
struct LADDER_RANK_SCORE_REWARD;
struct RANK_INFO_LADDER;
struct RANK_LADDER_GROUP_INFO;
struct RANK_LADDER_GROUP_NEWBIE_INFO;
struct RANK_REWARD_INFO_LADDER_GROUP;
struct RankSeasonTitleInfo;

// Scores from StartRange on, below EndRange, which is -1 for the highest range; both in units of
// Define::RATIO_DAMAGE_LADDER_SCORE.
struct LADDER_RANKING_SCORE_RANGE_DATA {
  int32_t Id = 0;  // the row's place in its season
  int64_t StartRange = 0;
  int64_t EndRange = 0;
};

class LadderTables {
 public:
  // A season without rows of its own pays what the latest one before it paid. `pivotValue` is a rank or,
  // without `isRank`, a newbie's share of all players. What others get without a rank isn't found here: it
  // goes by their grade and points.
  const LADDER_RANK_REWARD_INFO* GetLadderRewardInfo(int32_t season, int32_t part, double pivotValue,
                                                     bool isRank, bool isNewbie) const;
  std::vector<const LADDER_RANK_REWARD_INFO*> GetLadderRewardInfoList(int32_t season, int32_t part,
                                                                      bool isRank, bool isNewbie) const;
  std::span<const LADDER_POINT_REWARD> CurrentSeasonLadderPointRewardInfos(int32_t season) const;
  const RankSeasonTitleInfo* GetCurrentLadderTitleInfo() const;

  // A week may have rewards of its own: `thisWeekTime` is its start, 0 for none.
  void LoadGroupRankRewardInfo(int64_t thisWeekTime);

  int32_t GetDamageLadderRewardSeason(int32_t season) const;
  std::span<const LADDER_RANK_SCORE_REWARD> GetDamageLadderRewardInfo(int32_t season) const;
  const LADDER_RANK_SCORE_REWARD* GetDamageLadderRewardByRank(int32_t season, int64_t rank) const;
  const LADDER_RANK_SCORE_REWARD* GetNextDamageLadderRewardByScore(int32_t season, int64_t score) const;
  const LADDER_RANK_SCORE_REWARD* GetMaxDamageLadderRewardByScore(int32_t season) const;
  // The ranges of a season, from the lowest on.
  std::span<const LADDER_RANKING_SCORE_RANGE_DATA> GetLadderDamageScoreRangeData(int32_t season) const;
  // The range of a score; -1 below the lowest one. A season's only range counts for every score.
  int32_t GetDamageLadderSearchRangeIndex(int32_t season, int64_t score) const;    // its Id
  int64_t GetDamageLadderSearchRangeByScore(int32_t season, int64_t score) const;  // its StartRange

  data::TableRecord<RANK_INFO_LADDER> _rankInfoLadder;
  data::TableMap<RANK_LADDER_GROUP_INFO> _groupRankInfoMap;                 // by grade
  data::TableList<RANK_LADDER_GROUP_NEWBIE_INFO> _groupRankNewbieInfoList;  // whom beginners compete with
  data::TableGroups<RANK_REWARD_INFO_LADDER_GROUP> _groupRankRewardInfoMap;
  data::TableGroups<LADDER_POINT_REWARD> _dicListLadderPointReward;
  data::TableGroups<LADDER_RANK_REWARD_INFO> _dicListLadderRankRewardInfo;
  data::TableGroups<LADDER_RANK_REWARD_INFO> _dicListLadderPercentRewardInfo;
  data::TableGroups<LADDER_RANK_REWARD_INFO> _dicListNewbieLadderRankRewardInfo;
  data::TableGroups<LADDER_RANK_REWARD_INFO> _dicListNewbieLadderPercentRewardInfo;
  // Of each season the rows for ranks first, from the best on, then those for scores, from the highest on.
  data::TableGroups<LADDER_RANK_SCORE_REWARD> LadderRankScoreReward;
  data::TableList<RankSeasonTitleInfo> _rankSeasonTitleInfoList;

 protected:
  LadderTables();
  ~LadderTables();

 private:
  using ScoreRanges = std::map<int32_t, std::vector<LADDER_RANKING_SCORE_RANGE_DATA>>;

  std::span<const LADDER_RANK_REWARD_INFO> rewards(int32_t season, bool isRank, bool isNewbie) const;

  data::TableValue<ScoreRanges> ladderRankingScoreRangeDatas_;  // by season
};
