#include "rules/league_limit.h"

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "rules/play_type_helper.h"

bool IsPlayLimitTournament(LEAGUE_TOURNAMENT_LIMIT_MODE::Type without) {
  const auto& info = league().info;
  return PlayTypeHelper::IsPlayLeagueTournamentMode(global().RoomInfo.playType) && info &&
         info->limitMode == without;
}

bool areCharactersBanned() { return IsPlayLimitTournament(LEAGUE_TOURNAMENT_LIMIT_MODE::LG_CHARACTER); }
