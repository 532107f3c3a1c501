// The golden cow of the maps that have its block: it goes from player to player and grows.
#pragma once

#include <cstdint>

class ingame_main;

// main.state<GoldCow>()
struct GoldCow {
  int64_t GoldCowPlayerID = -1;  // who carries it; changed with giveGoldCow
  int32_t CurGoldCowStep = 0;
};

struct GoldCowLook {  // a theme's trait
  bool isCake = false;
};

// A moment: the cow goes from one player to another; -1: nobody. When both are the same, its holder has come
// to the cow's block again.
struct GoldCowPasses {
  int64_t from, to;
};

void giveGoldCow(ingame_main& main, int64_t playerID);
int32_t MaxCowStep(const ingame_main& main);  // as far as the map has rewards
