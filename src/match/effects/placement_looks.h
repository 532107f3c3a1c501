// What is seen of a piece that is put on another block instead of walking there. What has moved it decides:
// each cause (core/causes.h) has its row in placement_looks.cpp, which says how the piece leaves and arrives.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/routine.h"

class MatchStage;
class ingame_character;

struct Placing {
  MatchStage& stage;
  ingame_character& piece;
  int64_t playerID;
  int32_t from, to;  // blocks
  int32_t cause;
  int64_t causePlayerId;  // whose skill or buff it was
};

engine::Routine showLeaving(Placing move);   // until the piece can be put on its new block
engine::Routine showArrival(Placing move);   // the piece is there
engine::Routine showSettling(Placing move);  // everybody has been told that it has arrived
engine::Routine showHeldBack(Placing move);  // in place of all that: something has kept it where it is

void faceAhead(const Placing& move);  // from its new block towards the next one

std::vector<int32_t> causesOfPlacements();  // one of each row, for tests
