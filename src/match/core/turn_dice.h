// What the player who has the turn is about to throw. Reached by `main.state<TurnDice>()`.
#pragma once

#include <cstdint>

struct TurnDice {
  int32_t count = -1;
  int32_t diceId = 0;        // of the main dice, or the second
  bool isFairyTurn = false;  // one die, whatever else happens
};
