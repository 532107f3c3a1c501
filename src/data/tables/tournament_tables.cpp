#include "data/tables/tournament_tables.h"

#include "data/records/rank_rules.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_tournament.h"
#include "data/tables/table_reading.h"

using data::allWhere;
using data::firstWhere;

TournamentTables::TournamentTables()
    : _leagueTournamentCommonMap(data::by<&LEAGUE_TOURNAMENT_COMMON_INFO::mode>),
      _leagueTournamentLimitSkillCardList("tournament_skill_list"),
      BettingChipInfo("chip_info"),
      _lstInterleagueWorldRankRewardInfo("inter_wolrd_rank_reward"),
      _lstInterleaguePersonRewardInfo("inter_person_rank_reward") {}

TournamentTables::~TournamentTables() = default;

namespace {

// Whether a row is for such a player. Rates count hundredths of a percent.
bool covers(const auto& row, int64_t rank, int64_t peopleCount, bool isRanker) {
  if (isRanker) return row.maxRank >= 1 && row.maxRank >= rank;
  const float share = static_cast<float>(rank) / static_cast<float>(peopleCount) * 10000;
  return row.maxRank == 0 && share <= static_cast<float>(row.maxRate);
}

}  // namespace

const LEAGUE_TOURNAMENT_REWARD_INFO* TournamentTables::GetLeagueTournamentRewardInfo(
    int32_t stage, int64_t rank, int64_t peopleCount, bool isRanker, int32_t limitMode) const {
  return firstWhere(_leagueTournamentRewardMap.find(stage), [&](const LEAGUE_TOURNAMENT_REWARD_INFO& row) {
    return row.isLimitMode == (limitMode > 0 ? 1 : 0) && covers(row, rank, peopleCount, isRanker);
  });
}

const LEAGUE_TOURNAMENT_APPLY_INFO* TournamentTables::GetLeagueTournamentApplyInfo(int64_t rank,
                                                                                   int64_t peopleCount,
                                                                                   bool isRanker) const {
  return firstWhere(_leagueTournamentApplyList, [&](const LEAGUE_TOURNAMENT_APPLY_INFO& row) {
    return covers(row, rank, peopleCount, isRanker);
  });
}

std::vector<const INTERLEAGUE_RANK_REWARD_INFO*> TournamentTables::GetInterLeagueReward(int32_t rank,
                                                                                        bool isWorld) const {
  const auto& rewards = isWorld ? _lstInterleagueWorldRankRewardInfo : _lstInterleaguePersonRewardInfo;
  auto rows =
      allWhere(rewards, [&](const INTERLEAGUE_RANK_REWARD_INFO& row) { return holdsRank(row, rank); });
  if (rows.empty())
    rows = allWhere(rewards, [](const INTERLEAGUE_RANK_REWARD_INFO& row) {
      return row.minRank == -1 && row.maxRank == -1;
    });
  return rows;
}
