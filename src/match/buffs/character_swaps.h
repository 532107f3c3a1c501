// A player's piece becomes another character in the middle of a match.
#pragma once

#include <cstdint>

#include "engine/routine.h"

class MatchStage;
class Player;

// Turns the viewer's piece into the character that the tutorial has prepared.
engine::Routine ChangeCharacter(MatchStage& stage, int32_t changeCharId);
// Turns a player into one of their substitutes: the piece, the panel, the equipment and the skill. No money
// flies meanwhile.
engine::Routine CoWaitChangedCharacter(MatchStage& stage, Player& player, size_t substitute,
                                       bool isAnimation);
