// League tournaments can forbid one kind of item.
#pragma once

#include "data/records/rows_tournament.h"

bool IsPlayLimitTournament(LEAGUE_TOURNAMENT_LIMIT_MODE::Type without);  // whether the room's match does so
bool areCharactersBanned();                                              // in the room's match
