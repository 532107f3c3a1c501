// Crossings, behind which the board has two ways: a lucky one and another.
#pragma once

class BoardBlock;
class ingame_main;

bool isCrossing(const BoardBlock& block);

// Whether both blocks lie on the lucky way, or both on the other one.
bool areOnOneWay(const ingame_main& main, const BoardBlock& one, const BoardBlock& other);
