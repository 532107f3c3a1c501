// The map's own coins, which buy another buff in place of the one on offer.
#pragma once

#include <cstdint>

class ingame_main;

int32_t Map4th_Coin(const ingame_main& main, int64_t playerID);
