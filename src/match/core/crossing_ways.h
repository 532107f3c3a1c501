// Crossings, behind which the board has two ways: a lucky one and another.
#pragma once

#include <cstdint>

class BoardBlock;
class ingame_main;

bool isCrossing(const BoardBlock& block);

// Whether a block of this BoardBlock::Type brings misfortune where a map has an unlucky way.
bool bringsMisfortune(int32_t blockType);

// Whether both blocks lie on the lucky way, or both on the other one.
bool areOnOneWay(const ingame_main& main, const BoardBlock& one, const BoardBlock& other);
