// What is seen of a move beside the piece's own steps.
#pragma once

#include <string>

#include "engine/routine.h"

class MatchStage;

// A blow from behind on the player's piece, towards the block. `effectName` is "Push" or the like.
engine::Pending ShowPushEffect(const MatchStage& stage, int64_t playerID, int32_t nextBlockId,
                               const std::string& effectName);

// Who leaves a block of hot-air balloons takes the balloon; the next one comes for those who are left there.
engine::Pending balloonLeaves(const MatchStage& stage, int32_t blockId);
void nextBalloonComes(const MatchStage& stage, int32_t blockId, int64_t leavingId);
