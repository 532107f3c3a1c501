/*
 * Derives the length of a turn and whether its clock stands still from the match; a negative limit
 * in the map's data counts as 0, like a limit that is switched off.
 */
#include "match/core/turn_clock.h"

#include "data/records/rows_map.h"
#include "match/core/ingame_main.h"
#include "match/core/match_holds.h"

int32_t turnSeconds(const ingame_main& main) {
  return main.notes<MatchHolds>()._bUsePlayerTurnLimiTime
             ? std::max(main.MapLogicInfo().playerTurnLimiTime, 0)
             : 0;
}

bool isClockHeld(const ingame_main& main) {
  return main._isPausedTurnBySkill || main.notes<MatchHolds>().IsPausedByImprintCenter;
}
