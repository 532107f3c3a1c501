#include "data/records/rows_tournament.h"

#include "data/records/row_registry.h"

TABLE_ROWS(LEAGUE_TOURNAMENT_COMMON_INFO, LEAGUE_TOURNAMENT_TIME_INFO, LEAGUE_TOURNAMENT_REWARD_INFO,
           LEAGUE_TOURNAMENT_APPLY_INFO)
