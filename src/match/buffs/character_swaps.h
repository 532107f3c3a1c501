// A player's piece becomes another character in the middle of a match.
#pragma once

#include <cstdint>

#include "engine/routine.h"

class MatchStage;
class Player;

// The viewer's, into the one that the tutorial has prepared.
engine::Routine ChangeCharacter(MatchStage& stage, int32_t changeCharId);
// Into one of their substitutes: the piece, the panel, the equipment and the skill. No money flies meanwhile.
engine::Routine CoWaitChangedCharacter(MatchStage& stage, Player& player, size_t substitute,
                                       bool isAnimation);
