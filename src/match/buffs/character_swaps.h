// A player's piece becomes another character in the middle of a match.
#pragma once

#include <cstdint>

#include "engine/routine.h"

class MatchStage;
class Player;

// Turns the viewer's piece into the character that the tutorial has prepared.
engine::Routine ChangeCharacter(MatchStage& stage, int32_t changeCharId);
// Turns a player's piece and panel into one of their substitutes, and then tells the hand. No money flies
// meanwhile.
engine::Routine CoWaitChangedCharacter(MatchStage& stage, const Player& player, size_t substitute,
                                       bool isAnimation);
