// What is seen of a move beside the piece's own steps.
#pragma once

#include <string>

#include "engine/routine.h"

class MatchStage;
class ingame_main;

// Whether a message that waits will move the player's piece. What follows the piece stays away until then.
bool isAboutToMove(const ingame_main& main, int64_t playerID);

// A blow from behind on the player's piece, towards the block. `effectName` is "Push" or the like.
engine::Pending ShowPushEffect(const MatchStage& stage, int64_t playerID, int32_t nextBlockId,
                               const std::string& effectName);

// The player's tames and pet stay away until the move is over.
void hideCompanions(const MatchStage& stage, int64_t playerID);

// Who leaves a block of hot-air balloons takes the balloon; the next one comes for those who are left there.
engine::Pending balloonLeaves(const MatchStage& stage, int32_t blockId);
void balloonComes(const MatchStage& stage, int32_t blockId);
void nextBalloonComes(const MatchStage& stage, int32_t blockId, int64_t leavingId);
