// Red against blue on the board, by the colours of the pieces.
#pragma once

#include <cstdint>

#include "match/core/board_block.h"

class MatchStage;
class Player;

bool wearsRed(const MatchStage& stage, int64_t playerID);

// Where each side begins on maps that have a start for both: `_startBlockType` of its players.
constexpr int32_t redStart = BoardBlock::BT_START_ODD, blueStart = BoardBlock::BT_START;
// Whose start or cannon the block is: redStart or blueStart; BT_NONE for any other block.
int32_t sideOfBase(const BoardBlock& block);

// The two circuses. Those with an odd place in the order of turns share the red one, those with an even place
// the blue one.
constexpr BoardBlock::Type redCircus = BoardBlock::BT_CIRCUS_ODD, blueCircus = BoardBlock::BT_CIRCUS;
BoardBlock::Type GetCircusType(const Player& player);
