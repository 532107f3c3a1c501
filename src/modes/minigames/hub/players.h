// Who may play a mini-game, and how often.
#pragma once

#include <memory>

#include "items/owned/character.h"

namespace minigames {

using CharacterPtr = std::shared_ptr<Character>;

// Each character once, in the best grade that the player owns, the best first. Unless `onlyOwned`, those that
// the player lacks follow in the same list with a serial number below 1.
std::vector<CharacterPtr> offered(bool onlyOwned);
int32_t hitPoints(const Character& character);  // in the stairs; 0: such a grade can't play

struct Plays {
  int32_t left = 0, most = 0;
  bool isCharging = false;
  int64_t untilNext = 0;  // seconds
};
Plays plays(int64_t now);

}  // namespace minigames
