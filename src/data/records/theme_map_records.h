// The board state of single theme maps.
#pragma once

#include "data/records/codec.h"

// A fairy-tale block and its new level.
struct PACKET_LEVEL_UP_FAIRY_TALE_BLOCK {
  int32_t id = 0;
  int32_t level = 0;
  void fields(auto&& f) { FIELDS(id, level); }
};

// The block the fairy-tale character stands on.
struct PACKET_FAIRY_TALE_CHARACTER {
  int32_t currentBlockId = -1;
  void fields(auto&& f) { FIELDS(currentBlockId); }
};

// One fairy-tale block: its level, whether it is active and its ability.
struct PACKET_FAIRY_TALE_BLOCK {
  int32_t id = -1;
  int32_t level = 0;
  bool isActive = false;
  int32_t abilityId = 0;
  void fields(auto&& f) { FIELDS(id, level, isActive, abilityId); }
};

struct PACKET_FAIRY_TALE_BLOCKS {
  std::array<PACKET_FAIRY_TALE_BLOCK, 7> blocks;
  void fields(auto&& f) { FIELDS(blocks); }
};

// The special abilities a player has used and the game cycle of the last use.
struct PACKET_FAIRY_TALE_SPECIAL_ABILITY_DATA {
  int64_t playerId = -1;
  std::array<int32_t, 3> usedAbilityIds{};
  int32_t usedGameCycle = -1;
  void fields(auto&& f) { FIELDS(playerId, usedAbilityIds, usedGameCycle); }
};

// A player's four map-ability slots: whether each is gained, its ability id, its count and its use
// restriction.
struct MAT_ABILITY_DATA {
  std::array<bool, 4> isGain{};
  std::array<int32_t, 4> abilityIds{};
  std::array<int32_t, 4> abilityIdCount{};
  std::array<int32_t, 4> useSRescrict{};
  int64_t playerId = 0;
  void fields(auto&& f) { FIELDS(isGain, abilityIds, abilityIdCount, useSRescrict, playerId); }
};

struct GUARDIAN_BLOCK_POINT {
  int32_t blockId = 0;
  int32_t guardianPoint = 0;
  void fields(auto&& f) { FIELDS(blockId, guardianPoint); }
};

// One installed toy: its team, its toy id, the turns it has left, the block it stands on, its reinforcement
// and the player who installed it.
struct TOY_INFO {
  int32_t _teamType = 0;
  int32_t _id = 0;
  int32_t _remainTurn = 0;
  int32_t _installBlockId = 0;
  int32_t _reinforceLevel = 0;
  int32_t _reinforceValue = 0;
  int64_t _installPlayerId = 0;
  void fields(auto&& f) {
    FIELDS(_teamType, _id, _remainTurn, _installBlockId, _reinforceLevel, _reinforceValue, _installPlayerId);
  }
};

// The western map's target mark: its current type (-1 while disabled), the mark, the mark shown while
// disabled, the scope number and the count left.
struct WESTERN_MARK_INFO {
  int32_t currentType = 0;
  int32_t markId = 0;
  int32_t disableId = 0;
  int32_t scopeNumber = 0;
  int32_t remainCount = 0;
  void fields(auto&& f) { FIELDS(currentType, markId, disableId, scopeNumber, remainCount); }
};

// A player's western weapon with its bullets.
struct WESTERN_WEAPON_INFO {
  int32_t id = 0;
  int32_t level = 0;
  int32_t bullet = 0;
  bool isEnable = false;
  int32_t remainCount = 0;
  void fields(auto&& f) { FIELDS(id, level, bullet, isEnable, remainCount); }
};

// A weapon spawned on a block.
struct WESTERN_SWPAN_WEAPON_INFO {
  int32_t blockId = 0;
  int32_t weaponId = 0;
  void fields(auto&& f) { FIELDS(blockId, weaponId); }
};
