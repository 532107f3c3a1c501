// A player's piece becomes another character in the middle of a match.
#pragma once

#include <cstdint>

#include "engine/routine.h"

class MatchStage;

// The viewer's, into the one that the tutorial has prepared.
engine::Routine ChangeCharacter(MatchStage& stage, int32_t changeCharId);
// The mark of the turn is off afterwards.
engine::Routine ChangeInGameCharacter(MatchStage& stage, int64_t accountId, int32_t characterId);
