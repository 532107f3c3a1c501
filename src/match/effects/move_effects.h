// What is seen of a move beside the piece's own steps.
#pragma once

#include <optional>
#include <string>

#include "engine/math.h"
#include "engine/routine.h"

class BoardBlock;
class MatchStage;
class ingame_main;

// Whether a message that waits is a move of the player's piece, even one that goods will stop. What follows
// the piece stays away until then.
bool isAboutToMove(const ingame_main& main, int64_t playerID);

// A blow from behind on the player's piece, towards the block. `effectName` is "Push" or the like.
engine::Pending ShowPushEffect(const MatchStage& stage, int64_t playerID, int32_t nextBlockId,
                               const std::string& effectName);

// The tames and the pet of a player stand one block behind them, and look at them.
struct CompanionPlace {
  const BoardBlock& block;
  engine::Vec3 position;
  bool looksRight;
};
std::optional<CompanionPlace> placeBehind(const MatchStage& stage, int32_t blockId);

// The player's tames and pet stay away until the move is over.
void hideCompanions(const MatchStage& stage, int64_t playerID);

void dolphinJumps(const MatchStage& stage, int32_t blockId);  // on a summer's block

// Who leaves a block of hot-air balloons takes the balloon; the next one comes for those who are left there.
engine::Pending balloonLeaves(const MatchStage& stage, int32_t blockId);
void balloonComes(const MatchStage& stage, int32_t blockId);
void nextBalloonComes(const MatchStage& stage, int32_t blockId, int64_t leavingId);
