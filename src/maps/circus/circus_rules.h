// The level of a circus grows with the cities of those who share it, and its toll with their tolls.
#pragma once

#include "match/board/board_sides.h"

class ingame_main;

int32_t CircusLevel(const ingame_main& main, BoardBlock::Type circusType);
int64_t GetCircusToll(const ingame_main& main, BoardBlock::Type circusType);
