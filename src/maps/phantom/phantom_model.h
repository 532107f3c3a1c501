// A phantom takes every city that loses its owner, and keeps its grade until somebody buys it. Each side
// gathers anger, which pays for one ability a turn. main.state<PhantomModel>()
#pragma once

#include <cstdint>
#include <map>
#include <vector>

class BoardBlock;
class ingame_main;
struct PHANTOM_ABILITY_DATA;

struct PhantomModel {
  struct Side {
    int32_t anger = 0;
    int32_t causeType = 0;                    // of its last change
    std::map<int32_t, int32_t> Restrictions;  // by ability; 0: none
  };
  std::map<int32_t, Side> sides;  // by Define::PHANTOM_TEAM_TYPE
  bool IsUsedPhantom = false;     // by the own side, since its turn began

  // Without teams the first three players have one each. 0: none.
  static int32_t sideOf(const ingame_main& main, int64_t playerId);
  static int32_t levelOn(const BoardBlock& block);  // 0: no phantom is there
  static std::vector<const PHANTOM_ABILITY_DATA*> Abilities(const ingame_main& main);  // of the map's season
  static int32_t SeasonOffset(const ingame_main& main);  // the last id of the season before
};

// Moments.
struct PhantomAbilityUsed {  // its anger has not been taken yet
  int64_t playerID;
  const PHANTOM_ABILITY_DATA& ability;
};
struct CityHaunted {
  int32_t blockId;
};
