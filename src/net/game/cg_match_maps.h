// Requests during a match: items, choices and abilities of the theme maps.
#pragma once

#include "net/game/packet_base.h"

// Board items and theme choices of the map

struct P_CG_GAME_MAP_USE_ITEM : PACKET_BASE {
  static constexpr int ID = 10462;
  P_CG_GAME_MAP_USE_ITEM() { type = ID; }
  int32_t targetBlockId = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId, targetPlayerID);
  }
};

struct P_CG_SELECT_MAGIC_CARD : PACKET_BASE {
  static constexpr int ID = 10463;
  P_CG_SELECT_MAGIC_CARD() { type = ID; }
  int32_t magicIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(magicIndex);
  }
};

struct P_CG_USE_MAGICCARD : PACKET_BASE {
  static constexpr int ID = 10464;
  P_CG_USE_MAGICCARD() { type = ID; }
  int32_t targetBlockId = 0;
  int64_t targetPlayerId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId, targetPlayerId);
  }
};

struct P_CG_USE_ICE : PACKET_BASE {
  static constexpr int ID = 10465;
  P_CG_USE_ICE() { type = ID; }
  int32_t targetBlockId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId);
  }
};

struct P_CG_USE_CIRCUS_TICKET : PACKET_BASE {
  static constexpr int ID = 10466;
  P_CG_USE_CIRCUS_TICKET() { type = ID; }
  int32_t targetBlockId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId);
  }
};

struct P_CG_USE_RPG_SCROLL : PACKET_BASE {
  static constexpr int ID = 10467;
  P_CG_USE_RPG_SCROLL() { type = ID; }
  int32_t _scollId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_scollId);
  }
};

struct P_CG_SELECT_MAGIC_GIRL : PACKET_BASE {
  static constexpr int ID = 10468;
  P_CG_SELECT_MAGIC_GIRL() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_PREDICTION_SCHOOL_CLUB : PACKET_BASE {
  static constexpr int ID = 10469;
  P_CG_PREDICTION_SCHOOL_CLUB() { type = ID; }
  int32_t _bettingType = 0;
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_bettingType, _blockID);
  }
};

struct P_CG_USE_SCHOOL_BADGE : PACKET_BASE {
  static constexpr int ID = 10470;
  P_CG_USE_SCHOOL_BADGE() { type = ID; }
  int64_t targetPlayerId = 0;
  int32_t mactType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetPlayerId, mactType);
  }
};

// Match data for a team-tag spectator

struct P_CG_DIRECT_OBSERVE_DATA_INFO : PACKET_BASE {
  static constexpr int ID = 10496;
  P_CG_DIRECT_OBSERVE_DATA_INFO() { type = ID; }
};

// Theme-map choices and special abilities

struct P_CG_UPDATE_POTION : PACKET_BASE {
  static constexpr int ID = 10472;
  P_CG_UPDATE_POTION() { type = ID; }
  int32_t abilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(abilityId);
  }
};

struct P_CG_SELECT_HACKING_RESULT : PACKET_BASE {
  static constexpr int ID = 10473;
  P_CG_SELECT_HACKING_RESULT() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_SELECT_CRACKING_DATA : PACKET_BASE {
  static constexpr int ID = 10474;
  P_CG_SELECT_CRACKING_DATA() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_USE_CRACKING_DATA : PACKET_BASE {
  static constexpr int ID = 10475;
  P_CG_USE_CRACKING_DATA() { type = ID; }
};

struct P_CG_SELECT_MASQUERADE : PACKET_BASE {
  static constexpr int ID = 10476;
  P_CG_SELECT_MASQUERADE() { type = ID; }
  int64_t targetPlayerId = 0;
  int32_t conditionType = 0;
  int32_t effectType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetPlayerId, conditionType, effectType);
  }
};

struct P_CG_SELECT_SKILLCARD_LIST : PACKET_BASE {
  static constexpr int ID = 10477;
  P_CG_SELECT_SKILLCARD_LIST() { type = ID; }
  int32_t selectSkillIdx = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectSkillIdx);
  }
};

struct P_CG_OVER_LIMIT_BETTING : PACKET_BASE {
  static constexpr int ID = 10478;
  P_CG_OVER_LIMIT_BETTING() { type = ID; }
  int32_t selecedtIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selecedtIndex);
  }
};

struct P_CG_USE_SPECIAL_ABILITY_FAIRY_TALE : PACKET_BASE {
  static constexpr int ID = 10479;
  P_CG_USE_SPECIAL_ABILITY_FAIRY_TALE() { type = ID; }
  int32_t abilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(abilityId);
  }
};

struct P_CG_USE_PHANTOM : PACKET_BASE {
  static constexpr int ID = 10480;
  P_CG_USE_PHANTOM() { type = ID; }
  int32_t targetBlockId = -1;
  int64_t targetPlayerId = 0;
  int32_t abilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId, targetPlayerId, abilityId);
  }
};

struct P_CG_USE_CLOCKWORK_ABILITY : PACKET_BASE {
  static constexpr int ID = 10481;
  P_CG_USE_CLOCKWORK_ABILITY() { type = ID; }
  int32_t targetBlockId = -1;
  int64_t targetPlayerId = 0;
  int32_t abilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId, targetPlayerId, abilityId);
  }
};

struct P_CG_SELECT_BT_YELLOW_DRAGON : PACKET_BASE {
  static constexpr int ID = 10482;
  P_CG_SELECT_BT_YELLOW_DRAGON() { type = ID; }
  int32_t selectType = 0;
  int32_t selectGuardianType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectType, selectGuardianType);
  }
};

struct P_CG_USE_GUARDIAN_ABILITY : PACKET_BASE {
  static constexpr int ID = 10483;
  P_CG_USE_GUARDIAN_ABILITY() { type = ID; }
  int32_t useAbilityId = 0;
  int32_t targetBlockId = 0;
  int64_t targetPlayerId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(useAbilityId, targetBlockId, targetPlayerId);
  }
};

struct P_CG_USE_WEDDING_GIFT : PACKET_BASE {
  static constexpr int ID = 10484;
  P_CG_USE_WEDDING_GIFT() { type = ID; }
  int32_t useAbilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(useAbilityId);
  }
};

struct P_CG_USE_TOY_ABILITY : PACKET_BASE {
  static constexpr int ID = 10485;
  P_CG_USE_TOY_ABILITY() { type = ID; }
  int32_t toySlot = 0;
  int32_t targetBlockId = 0;
  int64_t targetPlayerId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(toySlot, targetBlockId, targetPlayerId);
  }
};

struct P_CG_WESTERN_SPECIAL_BLOCK : PACKET_BASE {
  static constexpr int ID = 10486;
  P_CG_WESTERN_SPECIAL_BLOCK() { type = ID; }
  int32_t blockType = 0;
  int32_t id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockType, id);
  }
};

// Space, camp, dive and rest-area maps

struct P_CG_STARWARS_INSTALL_WARP : PACKET_BASE {
  static constexpr int ID = 10487;
  P_CG_STARWARS_INSTALL_WARP() { type = ID; }
  int32_t install_wrap_block_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(install_wrap_block_id);
  }
};

struct P_CG_STARWARS_OWNER_CITY : PACKET_BASE {
  static constexpr int ID = 10488;
  P_CG_STARWARS_OWNER_CITY() { type = ID; }
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_CG_STARWARS_REMOTE_BETTING_BLOCK : PACKET_BASE {
  static constexpr int ID = 10489;
  P_CG_STARWARS_REMOTE_BETTING_BLOCK() { type = ID; }
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_CG_CAMP_EAT_FOOD : PACKET_BASE {
  static constexpr int ID = 10490;
  P_CG_CAMP_EAT_FOOD() { type = ID; }
  int32_t eat_food_id = 0;
  int32_t target_block_id = 0;
  int64_t target_player_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(eat_food_id, target_block_id, target_player_id);
  }
};

struct P_CG_CAMP_SELECT_FIRE : PACKET_BASE {
  static constexpr int ID = 10491;
  P_CG_CAMP_SELECT_FIRE() { type = ID; }
  int32_t fire_power = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(fire_power);
  }
};

struct P_CG_CAMP_CHANGE_FOOD : PACKET_BASE {
  static constexpr int ID = 10492;
  P_CG_CAMP_CHANGE_FOOD() { type = ID; }
  int32_t change_food_id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(change_food_id);
  }
};

struct P_CG_DIVE_SKILL_WAVE_INFO : PACKET_BASE {
  static constexpr int ID = 10493;
  P_CG_DIVE_SKILL_WAVE_INFO() { type = ID; }
};

struct P_CG_USE_REST_AREA_ITEM : PACKET_BASE {
  static constexpr int ID = 10494;
  P_CG_USE_REST_AREA_ITEM() { type = ID; }
  int32_t restAreaItemType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(restAreaItemType);
  }
};

// Pet language skill

struct P_CG_USE_PET_LANG : PACKET_BASE {
  static constexpr int ID = 10495;
  P_CG_USE_PET_LANG() { type = ID; }
  int32_t usePetSlot = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(usePetSlot);
  }
};
