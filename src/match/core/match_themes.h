// Which theme a map has, and what the rules of the board read from the theme's rows. What a theme shows
// stands in its own folder.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "match/core/board_block.h"

class Player;
struct MAP_ABILITY_INFO;

// Most of these are a map and its harder twin.
bool IsMasquerade(const ingame_main& main);
bool IsPhantom(const ingame_main& main);

std::vector<int32_t> GetMatTowerActiveMats(const ingame_main& main, int32_t towerType);
int32_t GetPirateSwordNumber(int32_t blockId);  // the side of the barrel that faces the block
