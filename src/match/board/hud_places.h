// Where on the screen each player's panel is. Who plays at this device has the first one, the others follow
// from there around the table; in a match of teams so that partners face each other.
#pragma once

#include <cstdint>

class Player;
class ingame_main;

// 0 to 3; -1 for somebody who is not in the match.
int32_t GetHUDIndex(const ingame_main& main, int64_t accountSeq);
const Player* onFirstPanel(const ingame_main& main);
// From whose place this device sees the match: the viewer's. Who only looks on sees it as the player on the
// first panel does.
const Player* nearPlayer(const ingame_main& main);

constexpr bool isPanelAtTop(int32_t hudIndex) { return hudIndex >= 2; }
constexpr bool isPanelOnRight(int32_t hudIndex) { return hudIndex == 1 || hudIndex == 2; }
constexpr bool isPanelOfOwnSide(int32_t hudIndex, bool isTeamMatch) {
  return hudIndex == 0 || (isTeamMatch && hudIndex == 2);
}
