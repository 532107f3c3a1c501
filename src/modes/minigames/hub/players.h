// Who may play a mini-game, and how often.
#pragma once

#include <memory>

#include "items/owned/character.h"

namespace minigames {

using CharacterPtr = std::shared_ptr<Character>;

// One of each kind, the best first: the player's own, or those of the whole game with a record of their own
// for who isn't owned (its serial number is below 1).
std::vector<CharacterPtr> offered(bool onlyOwned);
int32_t hitPoints(const Character& character);  // in the stairs; 0: such a grade can't play

struct Plays {
  int32_t left = 0, most = 0;
  bool isCharging = false;
  int64_t untilNext = 0;  // seconds
};
Plays plays(int64_t now);

}  // namespace minigames
