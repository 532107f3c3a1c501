// League tournaments, the chips that are bet on tournaments, the league between countries, and the arena and
// restrictions of national wars.
#pragma once

#include "data/tables/table.h"

struct INTERLEAGUE_CLIENT_INFO;
struct INTERLEAGUE_RANK_REWARD_INFO;
struct LEAGUE_TOURNAMENT_APPLY_INFO;
struct LEAGUE_TOURNAMENT_COMMON_INFO;
struct LEAGUE_TOURNAMENT_REWARD_INFO;
struct LEAGUE_TOURNAMENT_TIME_INFO;
struct ListedIdRow;
struct MATCHUP_ARENA_ITEM_INFO;
struct SingleRewardRow;
struct WAR_RESTRICT_INFO;

class TournamentTables {
 public:
  // Rankers are paid by their rank, others by the share of all players that it stands for.
  const LEAGUE_TOURNAMENT_REWARD_INFO* GetLeagueTournamentRewardInfo(int32_t stage, int64_t rank,
                                                                     int64_t peopleCount, bool isRanker,
                                                                     int32_t limitMode) const;
  const LEAGUE_TOURNAMENT_APPLY_INFO* GetLeagueTournamentApplyInfo(int64_t rank, int64_t peopleCount,
                                                                   bool isRanker) const;
  std::vector<const INTERLEAGUE_RANK_REWARD_INFO*> GetInterLeagueReward(int32_t rank, bool isWorld) const;

  data::TableMap<LEAGUE_TOURNAMENT_COMMON_INFO> _leagueTournamentCommonMap;  // by limit mode
  data::TableList<LEAGUE_TOURNAMENT_TIME_INFO> _leagueTournamentTimeInfoList;
  data::TableFamily<LEAGUE_TOURNAMENT_REWARD_INFO> _leagueTournamentRewardMap;  // by stage
  data::TableList<LEAGUE_TOURNAMENT_APPLY_INFO> _leagueTournamentApplyList;
  data::TableList<ListedIdRow> _leagueTournamentLimitSkillCardList;  // the cards that LG_SKILLCARD allows
  data::TableRecord<SingleRewardRow> BettingChipInfo;
  data::TableList<INTERLEAGUE_RANK_REWARD_INFO> _lstInterleagueWorldRankRewardInfo;
  data::TableList<INTERLEAGUE_RANK_REWARD_INFO> _lstInterleaguePersonRewardInfo;
  data::TableList<INTERLEAGUE_CLIENT_INFO> _lstInterleagueClientInfo;
  data::TableList<MATCHUP_ARENA_ITEM_INFO> MatchUpArenaList;
  data::TableList<WAR_RESTRICT_INFO> WarRestrictInfos;

 protected:
  TournamentTables();
  ~TournamentTables();
};
