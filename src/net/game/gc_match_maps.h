// What the game server says during a match: theme maps from the galaxy to the phantom, imprints, landmarks
// and mastery.
#pragma once

#include "data/records/match_extras.h"
#include "data/records/theme_map_records.h"
#include "net/game/gc_match_events.h"
#include "net/game/packet_base.h"

// Describes server match messages as plain structs that a generic visitor can walk. Each struct
// has a compile-time ID, and a message with data of its own also has a fields template. A caller
// passes a visitor to fields, which hands it first to the base and then to FIELDS with the members
// in listed order, so one list serves whatever the visitor does. The structs share no mutable
// state and hold no logic beyond one validity check. Nothing here fixes the order in which
// messages must arrive.
struct P_GC_SHOW_GALAXY : PACKET_GAME_BASE {
  // Static and constexpr, so the number can be read from the type without an object, for example
  // in a template or a case label, and takes no room in the packet.
  static constexpr int ID = 20645;
  int32_t galaxyID = 0;
  // A member template cannot be virtual, so this must be called on the concrete packet type.
  // Through a PACKET_GAME_BASE reference the call would resolve to the base's version and skip
  // galaxyID.
  void fields(auto&& f) {
    // The base name is required: this method hides the base's fields, and a plain fields(f) would
    // call itself without end. The visitor is passed by name and not forwarded, because the next
    // line uses it again.
    PACKET_GAME_BASE::fields(f);
    FIELDS(galaxyID);
  }
};

struct P_GC_UPDATE_MUSICAL_MISSION : PACKET_GAME_BASE {
  static constexpr int ID = 20646;
  int32_t missionId = 0;
  // Four fixed slots and no length. The braces zero them, since a std::array of integers without
  // an initializer can hold indeterminate values. A slot that is not filled therefore reads 0, not
  // -1.
  std::array<int64_t, 4> playerId{};
  std::array<int32_t, 4> count{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(missionId, playerId, count);
  }
};

struct P_GC_UPDATE_MUSICAL_MAINACTOR : PACKET_GAME_BASE {
  static constexpr int ID = 20647;
  int64_t preActorId = 0;
  int64_t mainActorId = 0;
  int32_t mainActorChangeTurn = 0;
  int32_t mainActorPremiumCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(preActorId, mainActorId, mainActorChangeTurn, mainActorPremiumCount);
  }
};

struct P_GC_RUN_IMPRINT : PACKET_GAME_BASE {
  static constexpr int ID = 20648;
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  int64_t targetPlayerId = 0;
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(imprintId, imprintLevel, targetPlayerId, abilityType, abilityValue);
  }
};

struct P_GC_UPDATE_SEAL_GOODS : PACKET_GAME_BASE {
  // IDs do not follow file order: this one stands between 20648 and 20649, and
  // gc_match_maps_later.h steps over it from 20716 to 20718. Search both headers before taking a
  // number that looks free.
  static constexpr int ID = 20717;
  std::array<int32_t, 8> sealGoodsList{};
  std::array<int32_t, 8> sealGoodsIndex{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(sealGoodsList, sealGoodsIndex);
  }
};

struct P_GC_SELECT_MAGIC_CARD : PACKET_GAME_BASE {
  static constexpr int ID = 20649;
  int32_t specialId = 0;
  int32_t normalId = 0;
  int32_t spActiveTurn = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(specialId, normalId, spActiveTurn);
  }
};

struct P_GC_SET_MAGIC_CARD : PACKET_GAME_BASE {
  static constexpr int ID = 20650;
  int32_t magicCardId = 0;
  int32_t magicCardState = 0;
  int32_t activeTurn = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(magicCardId, magicCardState, activeTurn);
  }
};

struct P_GC_USE_MAGIC_CARD : PACKET_GAME_BASE {
  static constexpr int ID = 20651;
  int32_t magicCardId = 0;
  int32_t magicCardState = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(magicCardId, magicCardState);
  }
};

// Has the same member types in the same order as P_GC_USE_CIRCUS_TICKET, so only the ID separates
// the two, and mixing them up would not show as a layout error.
struct P_GC_USE_ICE : PACKET_GAME_BASE {
  static constexpr int ID = 20652;
  bool enableUse = false;
  int32_t enableCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(enableUse, enableCount);
  }
};

struct P_GC_USE_CIRCUS_TICKET : PACKET_GAME_BASE {
  static constexpr int ID = 20653;
  bool enableUse = false;
  int32_t enableCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(enableUse, enableCount);
  }
};

struct P_GC_ACQUIRE_RPG_SCROLL : PACKET_GAME_BASE {
  static constexpr int ID = 20654;
  int32_t _acquireId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_acquireId);
  }
};

struct P_GC_ADD_TAME_TO_CHAR : PACKET_GAME_BASE {
  static constexpr int ID = 20655;
  int64_t triggerPlayerID = 0;
  int64_t targetPlayerID = 0;
  int32_t buffType = 0;
  int32_t turnCount = 0;
  // Both amounts are doubles, unlike the integer abilityValue of P_GC_RUN_IMPRINT, so fractions
  // survive here and would be cut off if copied into an int32_t.
  double buffValue = 0;
  double additionalData = 0;
  int32_t causeType = 0;
  int32_t causeId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(triggerPlayerID, targetPlayerID, buffType, turnCount, buffValue, additionalData, causeType,
           causeId);
  }
};

// Names the effect by player and buffType only. The trigger and cause that P_GC_ADD_TAME_TO_CHAR
// carries are not repeated, so two buffs of one type on one player cannot be told apart from this
// message. The id is also spelled targetPlayerId here and targetPlayerID there, so code shared by
// both cannot use one member name.
struct P_GC_REMOVE_TAME_FROM_CHAR : PACKET_GAME_BASE {
  static constexpr int ID = 20656;
  int64_t targetPlayerId = 0;
  int32_t buffType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerId, buffType);
  }
};

struct P_GC_SELECT_MAGIC_GIRL : PACKET_GAME_BASE {
  static constexpr int ID = 20657;
  int32_t leftIndex = 0;
  int32_t leftStack = 0;
  int32_t rightIndex = 0;
  int32_t rightStack = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(leftIndex, leftStack, rightIndex, rightStack);
  }
};

struct P_GC_PREDICTION_SCHOOL_CLUB : PACKET_GAME_BASE {
  static constexpr int ID = 20658;
  int64_t currentPlayerId = 0;
  int32_t blockId = 0;
  // No ids travel beside the two counters, so position 0 or 1 is all that tells them apart in this
  // message.
  std::array<int32_t, 2> schoolCount{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(currentPlayerId, blockId, schoolCount);
  }
};

struct P_GC_SELECT_SCHOOL_CLUB_RESULT : PACKET_GAME_BASE {
  static constexpr int ID = 20659;
  int64_t predictionPlayerId = 0;
  int32_t selectedClubId = 0;
  // Kept apart from selectedClubId so that the two can be compared: 2 and 2 agree, 2 and 3 do not.
  // Both start at 0, so an unfilled packet also compares as equal.
  int32_t predictionClubId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(predictionPlayerId, selectedClubId, predictionClubId);
  }
};

struct P_GC_USE_SCHOOL_BADGE : PACKET_GAME_BASE {
  static constexpr int ID = 20660;
  // Three arrays of four, not four records, so the visitor gets all the player ids before the
  // first EnableCount. Regrouping them by player would change that sequence.
  std::array<int64_t, 4> PlayerId{};
  std::array<int32_t, 4> EnableCount{};
  std::array<int32_t, 4> state{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(PlayerId, EnableCount, state);
  }
};

struct P_GC_RUN_SCHOOL_BADGE : PACKET_GAME_BASE {
  static constexpr int ID = 20661;
  int32_t causeType = 0;
  int32_t blockId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(causeType, blockId);
  }
};

struct P_GC_EFFECT_SCRIPT : PACKET_GAME_BASE {
  static constexpr int ID = 20663;
  int32_t _effectType = 0;
  std::array<int64_t, 4> addValues{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_effectType, addValues);
  }
};

struct P_GC_UPDATE_POTION : PACKET_GAME_BASE {
  static constexpr int ID = 20664;
  // This id is 64 bits wide, while playerGroups in P_GC_UPDATE_PHANTOM holds 32-bit values, so
  // copying from here to there narrows it.
  int64_t playerGroupId = 0;
  std::array<int32_t, 4> abilityId{};
  std::array<int32_t, 4> itemId{};
  std::array<int32_t, 4> itemCount{};
  int32_t currentAbilityId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(playerGroupId, abilityId, itemId, itemCount, currentAbilityId);
  }
};

struct P_GC_UPDATE_HACKING_DATA : PACKET_GAME_BASE {
  static constexpr int ID = 20665;
  int32_t hackingLevel = 0;
  int32_t targetGauge = 0;
  int32_t curGauge = 0;
  int32_t correctGauge = 0;
  std::array<int32_t, 2> resultId{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(hackingLevel, targetGauge, curGauge, correctGauge, resultId);
  }
};

struct P_GC_SELECT_CRACKING_DATA : PACKET_GAME_BASE {
  static constexpr int ID = 20666;
  std::array<int32_t, 6> crackingId{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(crackingId);
  }
};

struct P_GC_SET_CRACKING_DATA : PACKET_GAME_BASE {
  static constexpr int ID = 20667;
  bool byPassStart = false;
  int32_t crackingId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(byPassStart, crackingId);
  }
};

struct P_GC_START_MASQUERADE : PACKET_GAME_BASE {
  static constexpr int ID = 20668;
  std::array<int32_t, 4> conditionIds{};
  std::array<int32_t, 4> abilityIds{};
  // There are three named ids but four entries in each array above, and no member for a first
  // player. An array index therefore does not select one of these ids directly.
  int64_t secondPlayerID = 0;
  int64_t thirdPlayerID = 0;
  int64_t fourthPlayerID = 0;
  int64_t waitTime = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(conditionIds, abilityIds, secondPlayerID, thirdPlayerID, fourthPlayerID, waitTime);
  }
};

struct P_GC_SELECT_MASQUERADE : PACKET_GAME_BASE {
  static constexpr int ID = 20669;
  int32_t turn = 0;
  // Two independent flags, so a message can allow the condition, the ability, both or neither; one
  // must not be inferred from the other.
  bool canSelectCondition = false;
  bool canSelectAbility = false;
  int64_t waitTime = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(turn, canSelectCondition, canSelectAbility, waitTime);
  }
};

struct P_GC_STATE_MASQUERADE : PACKET_GAME_BASE {
  static constexpr int ID = 20670;
  int32_t turn = 0;
  int32_t abilityinfoIndex = 0;
  int32_t selectedConditionId = 0;
  int32_t selectedAbilityId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(turn, abilityinfoIndex, selectedConditionId, selectedAbilityId);
  }
};

struct P_GC_UPDATE_MASQUERADE : PACKET_GAME_BASE {
  static constexpr int ID = 20671;
  // A record inside the message and not a message itself, so it has no ID and its fields makes no
  // base call.
  struct Inventory {
    int32_t id = 0;
    // Still listed in fields despite its name. Removing it would make isSelected the second value
    // the visitor sees instead of the third.
    int32_t unused = 0;
    bool isSelected = false;
    void fields(auto&& f) { FIELDS(id, unused, isSelected); }
  };
  struct Info {
    // Starts at -1 while currentTurnPlayerId below starts at 0, so an untouched entry does not
    // match an untouched current player.
    int64_t playerId = -1;
    int32_t conditionId = 0;
    int32_t abilityId = 0;
    void fields(auto&& f) { FIELDS(playerId, conditionId, abilityId); }
  };
  // These arrays need no braces, because Inventory and Info initialize their own members. If a
  // member there lost its initializer, a default-initialized packet could hold an indeterminate
  // value in it.
  std::array<Inventory, 4> conditionInventories;
  std::array<Inventory, 4> abilityInventories;
  std::array<Info, 2> firstTeamInfos;
  std::array<Info, 2> secondTeamInfos;
  int32_t turn = 0;
  int64_t waitTime = 0;
  int64_t currentTurnPlayerId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(conditionInventories, abilityInventories, firstTeamInfos, secondTeamInfos, turn, waitTime,
           currentTurnPlayerId);
  }
};

struct P_GC_MAP_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20672;
  int64_t targetPlayerId = 0;
  int32_t abilityType = 0;
  int32_t addAbilityValue = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerId, abilityType, addAbilityValue, causeType);
  }
};

struct P_GC_GUILD_RAID_PLAY_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20673;
  int64_t achieveCurrency = 0;
  int32_t boosLevel = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(achieveCurrency, boosLevel);
  }
};

// Takes its data and its fields method from P_GC_CONTINUE_DATA_INFO and changes only the ID, which
// hides any ID the parent declares. A member added to the parent's list therefore changes this
// message too. Code that reads ID through the parent type does not get 20674.
struct P_GC_DIRECT_OBSERVE_DATA_INFO : P_GC_CONTINUE_DATA_INFO {
  static constexpr int ID = 20674;
};

// With no members of its own it needs no fields method: a call finds the inherited one, which
// visits just the base's data. The ID alone carries the meaning.
struct P_GC_EXIT_DIRECT_OBSERVE : PACKET_GAME_BASE {
  static constexpr int ID = 20675;
};

struct P_GC_EXIT_TEAM_TAG_OBSERVE : PACKET_GAME_BASE {
  static constexpr int ID = 20682;
};

struct P_GC_REFRESH_GOODS_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20678;
  int32_t goodsID = 0;
  int32_t slotIdx = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(goodsID, slotIdx, activeCount);
  }
};

struct P_GC_CHANGE_GOODS_SLOT : PACKET_GAME_BASE {
  static constexpr int ID = 20683;
  // From comes before to. Both are int32_t, so swapping them in the list would still compile but
  // would reverse the move.
  int32_t fromGoodsSlotId = 0;
  int32_t toGoodsSlotId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(fromGoodsSlotId, toGoodsSlotId);
  }
};

struct P_GC_MODIFY_BREAK_THROUGH_VEY : PACKET_GAME_BASE {
  static constexpr int ID = 20679;
  int32_t breakThroughValue = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(breakThroughValue);
  }
};

struct P_GC_RUN_RESERVED_SKILLCARD : PACKET_GAME_BASE {
  static constexpr int ID = 20680;
  int64_t targetPlayerID = 0;
  int32_t causeType = 0;
  int32_t blockId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, causeType, blockId);
  }
};

struct P_GC_RUN_ENHANCED_LANDMARK : PACKET_GAME_BASE {
  static constexpr int ID = 20740;
  int32_t landmarkID = 0;
  int32_t abilityID = 0;
  int32_t activeLandMarkValue100 = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(landmarkID, abilityID, activeLandMarkValue100);
  }
};

struct P_GC_ENHANCED_LANDMARK_BUILD : PACKET_GAME_BASE {
  static constexpr int ID = 20741;
  bool isBuild = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(isBuild);
  }
};

struct P_GC_UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT : PACKET_GAME_BASE {
  static constexpr int ID = 20742;
  int32_t buildConditionCnt = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(buildConditionCnt);
  }
};

struct P_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS : PACKET_GAME_BASE {
  static constexpr int ID = 20743;
  int32_t activeRateBonus = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(activeRateBonus);
  }
};

struct P_GC_ADDED_SKILLCARD_LIST_TO_DECK : PACKET_GAME_BASE {
  static constexpr int ID = 20684;
  int64_t targetPlayerId = -1;
  // All ten values are written out because a shorter list fills the rest with 0: {-1} alone would
  // give one -1 and nine zeros. Resizing the array means adjusting this list as well.
  std::array<int32_t, 10> addedSkillIds{-1, -1, -1, -1, -1, -1, -1, -1, -1, -1};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerId, addedSkillIds);
  }
};

struct P_GC_ONLY_DRAW_SKILLCARD : PACKET_GAME_BASE {
  static constexpr int ID = 20685;
  int32_t addedSkillId = -1;
  bool isSelected = false;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(addedSkillId, isSelected);
  }
};

struct P_GC_OVER_LIMIT_BETTING : PACKET_GAME_BASE {
  static constexpr int ID = 20686;
};

struct P_GC_OVER_LIMIT_BETTING_RESULT : PACKET_GAME_BASE {
  static constexpr int ID = 20687;
  int64_t loanPlayerId = 0;
  int32_t selectedIndex = 0;
  int32_t breakthroughRatio = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(loanPlayerId, selectedIndex, breakthroughRatio);
  }
};

struct P_GC_INVOKE_MASTERY_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = 20688;
  int32_t masteryType = 0;
  // No braces here, so the start values of a default-initialized packet depend on the initializers
  // inside MASTERY_ABILIY_UPDATE_LIST_INFO.
  std::array<MASTERY_ABILIY_UPDATE_LIST_INFO, 7> infos;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(masteryType, infos);
  }
};

struct P_GC_SUGGEST_AUTO_MOVE_DICE_FAIRY_TALE : PACKET_GAME_BASE {
  static constexpr int ID = 20689;
  int32_t suggestAutoMoveDice = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(suggestAutoMoveDice);
  }
};

struct P_GC_MOVE_FORWARD_FAIRY_TALE : PACKET_GAME_BASE {
  static constexpr int ID = 20690;
  // Comes first among the message's own members, as in the teleport, block activation and block
  // level-up messages below. Keeping that position lets them be handled alike.
  int32_t version = 0;
  int32_t fakeStep = 0;
  int32_t step = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(version, fakeStep, step, causeType);
  }
};

struct P_GC_MOVE_TELEPORT_FAIRY_TALE : PACKET_GAME_BASE {
  static constexpr int ID = 20691;
  int32_t version = 0;
  int32_t blockId = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(version, blockId, causeType);
  }
};

struct P_GC_ACTIVE_FAIRY_TALE_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = 20692;
  int32_t version = 0;
  int32_t id = 0;
  bool isActive = false;
  int32_t abilityId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(version, id, isActive, abilityId);
  }
};

struct P_GC_LEVEL_UP_FAIRY_TALE_BLOCKS : PACKET_GAME_BASE {
  static constexpr int ID = 20693;
  int32_t version = 0;
  std::array<PACKET_LEVEL_UP_FAIRY_TALE_BLOCK, 7> blocks;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(version, blocks);
  }
};

struct P_GC_USE_SPECIAL_ABILITY_FAIRY_TALE : PACKET_GAME_BASE {
  static constexpr int ID = 20694;
  int32_t abilityId = 0;
  int32_t usedGameCycle = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(abilityId, usedGameCycle);
  }

  // Rejects the packet if either member is -1: 5 with -1 is invalid, 5 with 0 is valid. Since both
  // members start at 0, a default-built packet passes, so this does not show that the packet was
  // filled in. Other negative values pass too.
  bool IsValid() const { return abilityId != -1 && usedGameCycle != -1; }
};

// Bundles three records, and the visitor receives them as character, blocks and abilityData. Their
// inner layout is set by the record types, so a change there also changes this message.
struct P_GC_FAIRY_TALE_CONTINUE_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20695;
  PACKET_FAIRY_TALE_CHARACTER character;
  PACKET_FAIRY_TALE_BLOCKS blocks;
  PACKET_FAIRY_TALE_SPECIAL_ABILITY_DATA abilityData;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(character, blocks, abilityData);
  }
};

struct P_GC_IMPRINT_LEVEL_CONTROL : PACKET_GAME_BASE {
  static constexpr int ID = 20696;
  // One list of targets stands beside two lists of levels, so skill and goods changes are kept
  // apart and neither has player ids of its own.
  std::array<int64_t, 4> _targetPlayerId{};
  std::array<int32_t, 4> _controlLevelSkill{};
  std::array<int32_t, 4> _controlLevelGoods{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_targetPlayerId, _controlLevelSkill, _controlLevelGoods);
  }
};

struct P_GC_ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO : PACKET_GAME_BASE {
  static constexpr int ID = 20697;
  int64_t targetPlayerId = 0;
  int32_t causeType = 0;
  USER_GOODS_ACTIVE_RATE_DECREASE_INFO userGoodsActiveRateDecreaseInfo;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerId, causeType, userGoodsActiveRateDecreaseInfo);
  }
};

struct P_GC_UPDATE_PHANTOM : PACKET_GAME_BASE {
  static constexpr int ID = 20698;
  std::array<int32_t, 2> playerGroups{};
  std::array<int32_t, 2> IreCounts{};
  int32_t usedAbililtyId = 0;
  std::array<int32_t, 8> abilities{};
  std::array<int32_t, 8> restrictionList{};
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(playerGroups, IreCounts, usedAbililtyId, abilities, restrictionList, causeType);
  }
};

struct P_GC_PHANTOM_START : PACKET_GAME_BASE {
  static constexpr int ID = 20699;
  std::array<int32_t, 24> phantomGrades{};
  // Doubles next to integer grades: all 24 grades are visited before the first multiplier, and
  // both arrays must keep the same length if they are read by a common index.
  std::array<double, 24> phantomMultiply{};
  int32_t buffType = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(phantomGrades, phantomMultiply, buffType, causeType);
  }
};

struct P_GC_UPDATE_PLAY_INFO_GOODS_RATE : PACKET_GAME_BASE {
  static constexpr int ID = 20700;
  int32_t goodsActiveRate = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(goodsActiveRate);
  }
};
