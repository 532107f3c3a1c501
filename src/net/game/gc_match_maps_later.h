// What the game server says during a match: theme maps from the mats to the pets, and skill cards that
// change.
#pragma once

#include <map>

#include "data/records/theme_map_records.h"
#include "net/game/packet_base.h"

// Continues the match messages as structs made of an ID, default values and, where there is data,
// a fields template. A visitor passed to fields goes through the base's data and then through the
// listed members; nested records and fixed arrays are handed over as single members. Apart from
// that walk, the only operation is a const grouping of toys by team, which is declared here
// without a body. The messages keep no shared state, so one that builds on an earlier one leaves
// it to the receiver to remember it.
struct P_GC_CHANGE_SKILLCARD : PACKET_GAME_BASE {
  static constexpr int ID = 20701;
  struct ChangeSkillCardDeckInfo {
    int32_t skillID = 0;
    // The level and both transform values start at 1, not 0, so an untouched entry is 0, 1, 1, 1.
    // Clearing the record by writing zero bytes would not give the same state.
    int32_t reinforceLevel = 1;
    int32_t reinforceTransform = 1;
    int32_t useTransform = 1;
    void fields(auto&& f) { FIELDS(skillID, reinforceLevel, reinforceTransform, useTransform); }
  };
  int64_t triggerPlayerId = 0;
  // Marks each slot as -1 from the start, which keeps an unfilled slot distinct from index 0. The
  // three values are spelled out because {-1} would give -1, 0, 0.
  std::array<int32_t, 3> handSkillSlot{-1, -1, -1};
  std::array<ChangeSkillCardDeckInfo, 3> deckSkill;
  int32_t causeType = 0;
  int32_t causeId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(triggerPlayerId, handSkillSlot, deckSkill, causeType, causeId);
  }
};

struct P_GC_UPDATE_MAT_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20702;
  bool isUpdate = false;
  std::array<int32_t, 15> matId{};
  // Owner ids are 64-bit while mat ids are 32-bit. Both arrays have 15 slots and must be resized
  // together if they are read by a common index.
  std::array<int64_t, 15> matOwnerId{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(isUpdate, matId, matOwnerId);
  }
};

struct P_GC_UPDATE_CLOCKWORK_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20703;
  std::array<int32_t, 4> clockworkAbilityIds{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(clockworkAbilityIds);
  }
};

struct P_GC_UPDATE_MAT_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20704;
  std::array<MAT_ABILITY_DATA, 4> matAbilityData;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(matAbilityData);
  }
};

struct P_GC_SET_GUARDIAN_POINT : PACKET_GAME_BASE {
  static constexpr int ID = 20705;
  std::array<GUARDIAN_BLOCK_POINT, 20> guardianBlockPoints;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(guardianBlockPoints);
  }
};

struct P_GC_UPDATE_USER_GUARDIAN_POINT : PACKET_GAME_BASE {
  static constexpr int ID = 20706;
  // Four values without player ids, so a receiver must already know which position belongs to
  // whom. Reordering them would go unnoticed by the type system.
  std::array<int32_t, 4> guardianPoints{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(guardianPoints);
  }
};

struct P_GC_SELECT_BT_YELLOW_DRAGON : PACKET_GAME_BASE {
  // The message has no data of its own, so its arrival is the whole signal; fields is inherited
  // from the base.
  static constexpr int ID = 20707;
};

struct P_GC_UPDATE_GUARDIAN_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20708;
  // Handed to the visitor before the two ability ids. Its default is false, so a sender that wants
  // the direction has to set it.
  bool needDirection = false;
  int32_t currentAbilityId = 0;
  int32_t nextAbilityId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(needDirection, currentAbilityId, nextAbilityId);
  }
};

struct P_GC_UPDATE_SKILL_TARGETS : PACKET_GAME_BASE {
  static constexpr int ID = 20709;
  int32_t skillType = 0;
  std::array<int64_t, 4> triggerPlayers{};
  std::array<int64_t, 4> targetPlayers{};
  std::array<int32_t, 4> values{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillType, triggerPlayers, targetPlayers, values);
  }
};

struct P_GC_MOVE_TO_BOUQUET : PACKET_GAME_BASE {
  static constexpr int ID = 20710;
  int64_t targetPlayerId = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerId, activeCount);
  }
};

struct P_GC_SPWAN_BOUQUET : PACKET_GAME_BASE {
  static constexpr int ID = 20711;
  int32_t abilityId = 0;
  int32_t blockId = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(abilityId, blockId, activeCount);
  }
};

struct P_GC_UPDATE_BOUQUET : PACKET_GAME_BASE {
  static constexpr int ID = 20712;
  int32_t abilityId = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(abilityId, activeCount);
  }
};

struct P_GC_UPDATE_WEDDING_GIFT : PACKET_GAME_BASE {
  static constexpr int ID = 20713;
  std::array<int32_t, 2> abilities{};
  std::array<int32_t, 2> counts{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(abilities, counts);
  }
};

struct P_GC_UPDATE_TOYS : PACKET_GAME_BASE {
  static constexpr int ID = 20714;
  // Always eight slots, with no count of those in use. toyInfos() returns a new map by value, so
  // changing its result leaves this array as it was. A std::map keeps its keys sorted, so
  // iterating over the result visits teams in ascending order, whatever order they have here.
  std::array<TOY_INFO, 8> toys;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(toys);
  }

  // The toys of each team, in the order of the message.
  std::map<int32_t, std::vector<TOY_INFO>> toyInfos() const;
};

struct P_GC_INSTALL_TOY : PACKET_GAME_BASE {
  static constexpr int ID = 20715;
  TOY_INFO toyInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(toyInfo);
  }
};

struct P_GC_UNINSTALL_TOY : PACKET_GAME_BASE {
  static constexpr int ID = 20716;
  // Precedes the toy record, so this layout is not the one P_GC_INSTALL_TOY uses, although both
  // carry a TOY_INFO. Code for one cannot read the other unchanged.
  bool isCleanup = false;
  TOY_INFO toyInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(isCleanup, toyInfo);
  }
};

struct P_GC_UPDATE_WESTERN_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20718;
  std::array<WESTERN_MARK_INFO, 5> markInfos;
  // A single WESTERN_WEAPON_INFO. The member of the same name in P_GC_SPWAN_WESTERN_WEAPON is an
  // array of four of another type, so generic code must not rely on the name alone.
  WESTERN_WEAPON_INFO weaponInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(markInfos, weaponInfo);
  }
};

struct P_GC_SPWAN_WESTERN_WEAPON : PACKET_GAME_BASE {
  static constexpr int ID = 20719;
  std::array<WESTERN_SWPAN_WEAPON_INFO, 4> weaponInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(weaponInfo);
  }
};

struct P_GC_WESTERN_SPECIAL_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20720;
  int32_t blockType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(blockType);
  }
};

struct P_GC_REMOVE_SKILLCARD_TO_DECK : PACKET_GAME_BASE {
  static constexpr int ID = 20721;
  int32_t causeType = 0;
  // Cards are described by type and count, not by individual card id. Both arrays start at zero,
  // so an unused position reads as type 0 with count 0.
  std::array<int32_t, 5> trapTypes{};
  std::array<int32_t, 5> counts{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(causeType, trapTypes, counts);
  }
};

struct P_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS : PACKET_GAME_BASE {
  static constexpr int ID = 20722;
  std::array<int32_t, 5> arriveCitys{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(arriveCitys);
  }
};

struct P_GC_SPWAN_WARP : PACKET_GAME_BASE {
  static constexpr int ID = 20723;
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(block_id);
  }
};

// Matches P_GC_SPWAN_WARP member for member. Only the ID says whether the block gains or loses its
// warp, so a handler registered under the wrong ID would still read the data without error.
struct P_GC_REMOVE_WARP : PACKET_GAME_BASE {
  static constexpr int ID = 20724;
  int32_t block_id = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_GC_CAN_INSTALL_WARP_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = 20725;
  int32_t able_count = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(able_count);
  }
};

struct P_GC_STARWARS_ARRIVED_OWNER_CITY : PACKET_GAME_BASE {
  static constexpr int ID = 20726;
};

struct P_GC_STARWARS_CHARGE_WARP : PACKET_GAME_BASE {
  static constexpr int ID = 20727;
  int32_t able_install_warp_count = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(able_install_warp_count);
  }
};

struct P_GC_STARWARS_ARRIVED_START_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20728;
};

struct P_GC_STARWARS_SCORE : PACKET_GAME_BASE {
  static constexpr int ID = 20729;
  // The teams are told apart by member name, not by array index. The red score is visited first,
  // and swapping the two would compile but exchange the results.
  int32_t red_team_score = 0;
  int32_t blue_team_score = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(red_team_score, blue_team_score);
  }
};

struct P_GC_STARWARS_OWNER_BATTLE_FIELD : PACKET_GAME_BASE {
  static constexpr int ID = 20730;
  bool is_ownerd = false;
  int32_t ownerd_field = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(is_ownerd, ownerd_field);
  }
};

struct P_GC_STARWARS_METOR : PACKET_GAME_BASE {
  static constexpr int ID = 20731;
  // An array of four in spite of its singular name, unlike the single block_id of the warp
  // messages.
  std::array<int32_t, 4> block_id{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(block_id);
  }
};

struct P_GC_CAMP_MATCH_COOK_SEASONING_LIST : PACKET_GAME_BASE {
  static constexpr int ID = 20732;
  std::array<int32_t, 4> cook_id{};
  std::array<int32_t, 4> seasoning_id{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(cook_id, seasoning_id);
  }
};

struct P_GC_CAMP_COOK_DATA : PACKET_GAME_BASE {
  static constexpr int ID = 20733;
  // Travels with the other values, which are visited even when it is false, so a reader should
  // check it before using them.
  bool is_cooking = false;
  int32_t cook_id = 0;
  int32_t fire_power = 0;
  int32_t temperature = 0;
  int32_t cooking_remain_turn_count = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(is_cooking, cook_id, fire_power, temperature, cooking_remain_turn_count);
  }
};

struct P_GC_CAMP_SEASONING : PACKET_GAME_BASE {
  static constexpr int ID = 20734;
  int32_t id = 0;
  int32_t have_count = 0;
  int32_t mission_count = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(id, have_count, mission_count);
  }
};

struct P_GC_CAMP_COMPLETE_COOK : PACKET_GAME_BASE {
  static constexpr int ID = 20735;
  int32_t cook_id = 0;
  int32_t cook_status = 0;
  int32_t temperature = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(cook_id, cook_status, temperature);
  }
};

struct P_GC_CAMP_NOTIFY_EAT_FOOD : PACKET_GAME_BASE {
  static constexpr int ID = 20736;
  int32_t food_id = 0;
  int32_t food_status = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(food_id, food_status);
  }
};

struct P_GC_CAMP_ARRIVED_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20737;
  int32_t block_type = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(block_type);
  }
};

struct P_GC_CAMP_UPGRADE_COOK : PACKET_GAME_BASE {
  static constexpr int ID = 20738;
  int32_t cook_id = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(cook_id);
  }
};

struct P_GC_CAMP_UPDATE_TEMPERATURE : PACKET_GAME_BASE {
  static constexpr int ID = 20739;
  // The same quantity type as in P_GC_CAMP_COOK_DATA and P_GC_CAMP_COMPLETE_COOK; widening it in
  // one place only would force a conversion between them.
  int32_t temperature = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(temperature);
  }
};

struct P_GC_DIVING_ZONE_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20744;
  std::array<int32_t, 16> divingZone{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(divingZone);
  }
};

struct P_GC_DIVE_SKILL_WAVE_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20745;
  int32_t skillWaveCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillWaveCount);
  }
};

struct P_GC_GET_REST_AREA_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = 20746;
  std::array<int32_t, 4> restAreaItemType{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(restAreaItemType);
  }
};

struct P_GC_USE_REST_AREA_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = 20747;
  // The one item used comes ahead of the four slots. P_GC_GET_REST_AREA_ITEM has only the slots,
  // so the two messages differ in layout from their first own member.
  int32_t useRestAreaItemType = 0;
  std::array<int32_t, 4> restAreaItemType{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(useRestAreaItemType, restAreaItemType);
  }
};

struct P_GC_UPDATE_RAGE_GAUGE : PACKET_GAME_BASE {
  static constexpr int ID = 20748;
  std::array<int32_t, 2> rageGauges{};
  // Starts at 0, which is also a valid index into rageGauges, so the default cannot be told from a
  // real choice of 0 by value alone.
  int32_t curApplyTeam = 0;
  int32_t curRageStep = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(rageGauges, curApplyTeam, curRageStep);
  }
};

struct P_GC_USE_PET_LANG : PACKET_GAME_BASE {
  static constexpr int ID = 20749;
  int32_t usePetSlot = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(usePetSlot);
  }
};

struct P_GC_USE_PET_STAMINA : PACKET_GAME_BASE {
  static constexpr int ID = 20750;
  int32_t petUseStamina = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(petUseStamina);
  }
};

struct P_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL : PACKET_GAME_BASE {
  static constexpr int ID = 20751;
  int32_t targetBlockId = 0;
  // A double, so a fractional addition such as 0.5 is kept; putting it into an int32_t would turn
  // that into 0. The message does not say whether it replaces or adds to an earlier value.
  double additionalValue = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetBlockId, additionalValue);
  }
};
