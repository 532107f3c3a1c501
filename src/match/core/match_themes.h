// Which theme a map has, and what the rules of the board read from the theme's rows. What a theme shows
// stands in its own folder.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "match/core/board_block.h"

class Player;
struct MAP_ABILITY_INFO;

int32_t GetPirateSwordNumber(int32_t blockId);  // the side of the barrel that faces the block
