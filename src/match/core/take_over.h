#pragma once

#include <cstdint>

class BoardBlock;
class ingame_main;

// Whether the viewer would then own the whole colour, perhaps with a partner.
bool completesColour(const ingame_main& main, const BoardBlock& block);
// What the city or resort of somebody else will cost once it is the viewer's.
int64_t tollAfterTakeOver(const ingame_main& main, const BoardBlock& block);
