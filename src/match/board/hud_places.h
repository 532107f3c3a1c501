// Where on the screen each player's panel is. Who plays at this device has the first one, the others follow
// from there around the table; in a match of teams so that partners face each other.
#pragma once

#include <cstdint>

class ingame_main;

// 0 to 3; -1 for somebody who is not in the match.
int32_t GetHUDIndex(const ingame_main& main, int64_t accountSeq);

constexpr bool isPanelAtTop(int32_t hudIndex) { return hudIndex >= 2; }
constexpr bool isPanelOnRight(int32_t hudIndex) { return hudIndex == 1 || hudIndex == 2; }
