// Pieces on one block overlap in a fixed order, and their pets with them: in front is who has the turn, then
// the viewer.
#pragma once

#include <cstdint>
#include <vector>

class ingame_main;

struct PieceDepth {
  int64_t playerID;
  float piece, pet;  // the lower, the nearer
};
std::vector<PieceDepth> pieceDepths(const ingame_main& main, int64_t frontId);
int64_t playerInFront(const ingame_main& main);  // as the match stands
