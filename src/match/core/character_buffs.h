// Kinds of buffs on the players' pieces.
#pragma once

#include <cstdint>

bool isCurse(int32_t buffType);  // whoever bears it pays more toll
