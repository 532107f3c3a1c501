// Red and blue fight for the castles and the crown inside the ring: main.state<Siege>().
#pragma once

#include <cstdint>
#include <map>
#include <set>

class ingame_main;

struct Siege {
  enum Side : int32_t { nobody = -1, red, blue };
  struct Crown {
    Side tower = nobody, ground = nobody;  // the ground follows once the crown is in force
  };

  std::map<int32_t, int64_t> dicCampBlockOwner;  // all by the id of the block
  std::map<int32_t, int32_t> dicCampBlockData;   // abilities that have changed since the start
  std::map<int32_t, Side> campColors;
  std::map<int32_t, Crown> crowns;
  std::set<int32_t> emptyCannons;
};

Siege::Side sideOfPlayer(const ingame_main& main, int64_t playerID);
int64_t campOwner(const ingame_main& main, int32_t blockId);         // -1: nobody
int32_t GetCampAbilityId(const ingame_main& main, int32_t blockId);  // a row of the castles; -1: no castle
int32_t campCount(const ingame_main& main, Siege::Side side);
