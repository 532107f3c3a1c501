// Those with an even place in the order of turns share one circus, those with an odd place the other.
#pragma once

#include "match/core/board_block.h"

class Player;

BoardBlock::Type GetCircusType(const Player& player);
int32_t CircusLevel(const ingame_main& main, BoardBlock::Type circusType);
int64_t GetCircusToll(const ingame_main& main, BoardBlock::Type circusType);
