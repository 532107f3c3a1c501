// The board state of single theme maps.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/theme_ability_id.h"

struct PACKET_LEVEL_UP_FAIRY_TALE_BLOCK {
  int32_t id = 0;
  int32_t level = 0;
  void fields(auto&& f) { FIELDS(id, level); }
};

struct PACKET_FAIRY_TALE_CHARACTER {
  int32_t currentBlockId = -1;
  void fields(auto&& f) { FIELDS(currentBlockId); }
};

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

// The special abilities that a player has used.
struct PACKET_FAIRY_TALE_SPECIAL_ABILITY_DATA {
  int64_t playerId = -1;
  std::array<int32_t, 3> usedAbilityIds{};
  int32_t usedGameCycle = -1;
  void fields(auto&& f) { FIELDS(playerId, usedAbilityIds, usedGameCycle); }
};

// The four map abilities of a player.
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

// A toy on the board.
struct TOY_INFO {
  int32_t _teamType = 0;  // Define::TEAM_TYPE
  int32_t _id = 0;
  int32_t _remainTurn = 0;
  int32_t _installBlockId = 0;
  int32_t _reinforceLevel = 0;
  int32_t _reinforceValue = 0;
  int64_t _installPlayerId = 0;
  void fields(auto&& f) {
    FIELDS(_teamType, _id, _remainTurn, _installBlockId, _reinforceLevel, _reinforceValue, _installPlayerId);
  }
  int32_t Level() const { return themeAbilityStep(_id); }
};

// The target mark.
struct WESTERN_MARK_INFO {
  int32_t currentType = 0;  // Define::WESTERN_MARK_TYPES
  int32_t markId = 0;
  int32_t disableId = 0;  // the mark to show while disabled
  int32_t scopeNumber = 0;
  int32_t remainCount = 0;
  void fields(auto&& f) { FIELDS(currentType, markId, disableId, scopeNumber, remainCount); }
  int32_t GetCurrentId() const {
    return currentType == Define::WESTERN_MARK_TYPES::DISABLE ? disableId : markId;
  }
  int32_t GetMarkType(int32_t season) const;  // what the store says, 0 for an unknown mark
};

struct WESTERN_WEAPON_INFO {
  int32_t id = 0;
  int32_t level = 0;
  int32_t bullet = 0;
  bool isEnable = false;
  int32_t remainCount = 0;
  void fields(auto&& f) { FIELDS(id, level, bullet, isEnable, remainCount); }
};

// A weapon that lies on a block.
struct WESTERN_SWPAN_WEAPON_INFO {
  int32_t blockId = 0;
  int32_t weaponId = 0;
  void fields(auto&& f) { FIELDS(blockId, weaponId); }
};
