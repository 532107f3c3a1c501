// A league tournament may be played without one kind of item.
#pragma once

#include "data/records/rows_tournament.h"

bool IsPlayLimitTournament(LEAGUE_TOURNAMENT_LIMIT_MODE::Type without);  // the room's match is such a one
