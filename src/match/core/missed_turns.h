// Who comes back is not told of the turns that were played meanwhile. What counts turns by itself asks here before
// the next one that it hears of.
#pragma once

#include <cstdint>

class ingame_main;
class Player;
struct P_GC_GIVE_TURN;

struct HeardTurn {
  int32_t round = -1;  // as many are left; -1: no turn yet
  int32_t order = 0;   // the place of its player in a round

  static HeardTurn of(const ingame_main& main, const P_GC_GIVE_TURN& p);
};

// Between their return and that next turn the server may tell anew how things stand, with the missed turns counted.
bool isToldAnew(const ingame_main& main);

// How many the player has had.
int32_t missedTurns(const ingame_main& main, HeardTurn last, HeardTurn next, const Player& player);
// How many all have had since `heard`, which becomes the next one.
int32_t missedTurns(const ingame_main& main, HeardTurn& heard, const P_GC_GIVE_TURN& next);
