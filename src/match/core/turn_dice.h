// What the player who has the turn is about to throw. Reached by `main.state<TurnDice>()`; only handlers
// change it.
#pragma once

#include <cstdint>

class Player;
class ingame_main;
struct P_GC_THROW_DICE;

struct TurnDice {
  int32_t count = -1;
  int32_t diceId = 0;        // of the main dice, or the second
  bool isFairyTurn = false;  // one die, whatever else happens
  bool isThrown = false;     // the server has thrown them
};

struct DiceRecounted {};  // a moment, between the beginning of a turn and its throw

// Because of the block where they stand, or of their buff.
bool throwsOneDie(const ingame_main& main, const Player& player);

// The player at this device has the turn, and has not thrown yet.
bool isBeforeOwnThrow(const ingame_main& main);
// The server has opened that turn, and the player plays it.
bool isOwnTurnOpen(const ingame_main& main);
// Both: the roll button is theirs, and so is what can be used before a throw.
bool mayStillRoll(const ingame_main& main);

bool isDouble(const P_GC_THROW_DICE& thrown);  // two dice, and no third

// These do nothing for a player who is not about to throw.
void recountDiceUnderBuff(ingame_main& main, const Player& player);
void recountDiceAtArrival(ingame_main& main, const Player& player);
