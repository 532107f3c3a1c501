// Skill cards in a match.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries the choices a player makes about skill cards and the changes a match reports about them.
// The requests name a card by index, id or both, and the match messages describe cards drawn,
// used, changed, returned or removed. Card groups travel as fixed arrays without a count, so the
// defaults matter: many ids start at -1 and the levels and transforms that describe a card mostly
// start at 1. The structs hold no logic, and fields() hands their members to a visitor in the
// listed order.
struct P_CG_REMOVE_SKILLCARD : net::Request<Packet_CG::CG_REMOVE_SKILLCARD> {
  int32_t skillIdx = 0;
  void fields(auto&& f) { FIELDS(skillIdx); }
};

struct P_CG_USE_SKILLCARD : net::Request<Packet_CG::CG_USE_SKILLCARD> {
  int32_t skillIndex = 0;
  int32_t skillID = 0;
  // The block and the player are both part of every request, whichever the card aims at, so the
  // one that does not apply still travels with its default of 0.
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  // Independent of isSupportSkill: both start false, and the struct does not stop both from being
  // set.
  bool isCharSkill = false;
  bool isSupportSkill = false;
  void fields(auto&& f) {
    FIELDS(skillIndex, skillID, targetBlockID, targetPlayerID, isCharSkill, isSupportSkill);
  }
};

struct P_CG_SELECT_SKILLCARD_LIST : net::Request<Packet_CG::CG_SELECT_SKILLCARD_LIST> {
  int32_t selectSkillIdx = 0;
  void fields(auto&& f) { FIELDS(selectSkillIdx); }
};

struct P_GC_ADDED_SKILLCARD_TO_DECK : net::MatchMessage<Packet_GC::GC_ADDED_SKILLCARD_TO_DECK> {
  int32_t skillID = -1;
  void fields(auto&& f) { FIELDS(skillID); }
};

struct P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY
    : net::MatchMessage<Packet_GC::GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY> {
  bool isActiveUseDrawSkill = false;
  bool isActiveInfinity = false;
  std::array<int32_t, 3> _skillId{};
  std::array<int32_t, 3> _transcendId{};
  void fields(auto&& f) { FIELDS(isActiveUseDrawSkill, isActiveInfinity, _skillId, _transcendId); }
};

struct P_GC_APPLY_SKILLCARD_TRANSCEND_ABILITY
    : net::MatchMessage<Packet_GC::GC_APPLY_SKILLCARD_TRANSCEND_ABILITY> {
  int64_t _targetPlayerId = 0;
  int32_t _skillId = 0;
  int32_t _transcendId = 0;
  void fields(auto&& f) { FIELDS(_targetPlayerId, _skillId, _transcendId); }
};

struct P_GC_REMOVE_SKILLCARD_TRANSCEND_ABILITY
    : net::MatchMessage<Packet_GC::GC_REMOVE_SKILLCARD_TRANSCEND_ABILITY> {
  int32_t _skillId = 0;
  int32_t _transcendAbilityType = 0;
  void fields(auto&& f) { FIELDS(_skillId, _transcendAbilityType); }
};

struct P_GC_ACTIVE_OTHER_SKILL : net::MatchMessage<Packet_GC::GC_ACTIVE_OTHER_SKILL> {
  // The enum sits inside a struct so that its names need the prefix, as in
  // EOtherSkillState::Active, yet it still converts to int32_t without a cast, which a scoped enum
  // would not.
  struct EOtherSkillState {
    enum Type : int32_t { Active = 1, Deactive = 2 };
  };
  struct EOtherSkillType {
    enum Type : int32_t { Char = 1, Support = 2 };
  };
  // Takes an EOtherSkillType value, and othrSkillState an EOtherSkillState value. Both start at 0,
  // which neither enum names, so both have to be set: a support skill being switched off is 2 and
  // 2.
  int32_t otherSkillType = 0;
  int32_t othrSkillState = 0;
  void fields(auto&& f) { FIELDS(otherSkillType, othrSkillState); }
};

struct P_GC_RUN_RESERVED_SKILLCARD : net::MatchMessage<Packet_GC::GC_RUN_RESERVED_SKILLCARD> {
  int64_t targetPlayerID = 0;
  int32_t causeType = 0;
  int32_t blockId = 0;
  void fields(auto&& f) { FIELDS(targetPlayerID, causeType, blockId); }
};

struct P_GC_ADDED_SKILLCARD_LIST_TO_DECK : net::MatchMessage<Packet_GC::GC_ADDED_SKILLCARD_LIST_TO_DECK> {
  int64_t targetPlayerId = -1;
  // Every slot is written out because an initializer of just {-1} would set the first one and
  // leave the other nine at 0.
  std::array<int32_t, 10> addedSkillIds{-1, -1, -1, -1, -1, -1, -1, -1, -1, -1};
  void fields(auto&& f) { FIELDS(targetPlayerId, addedSkillIds); }
};

struct P_GC_ONLY_DRAW_SKILLCARD : net::MatchMessage<Packet_GC::GC_ONLY_DRAW_SKILLCARD> {
  int32_t addedSkillId = -1;
  bool isSelected = false;
  void fields(auto&& f) { FIELDS(addedSkillId, isSelected); }
};

struct P_GC_CHANGE_SKILLCARD : net::MatchMessage<Packet_GC::GC_CHANGE_SKILLCARD> {
  // One deck entry, nested with its own fields() so that a visitor can walk the deckSkill array
  // entry by entry.
  struct ChangeSkillCardDeckInfo {
    int32_t skillID = 0;
    int32_t reinforceLevel = 1;
    int32_t reinforceTransform = 1;
    int32_t useTransform = 1;
    void fields(auto&& f) { FIELDS(skillID, reinforceLevel, reinforceTransform, useTransform); }
  };
  int64_t triggerPlayerId = 0;
  // Empty hand slots start at -1, while the skillID of a deckSkill entry starts at 0, so a check
  // for an unfilled slot differs between the two arrays.
  std::array<int32_t, 3> handSkillSlot{-1, -1, -1};
  // Needs no braces: the entries take the defaults of their own struct, that is skillID 0 and 1
  // for the other three members.
  std::array<ChangeSkillCardDeckInfo, 3> deckSkill;
  int32_t causeType = 0;
  int32_t causeId = 0;
  void fields(auto&& f) { FIELDS(triggerPlayerId, handSkillSlot, deckSkill, causeType, causeId); }
};

struct P_GC_UPDATE_SKILL_TARGETS : net::MatchMessage<Packet_GC::GC_UPDATE_SKILL_TARGETS> {
  int32_t skillType = 0;
  // The three arrays have four slots each and no count; a change of size has to be made in all of
  // them to keep the slots matched.
  std::array<int64_t, 4> triggerPlayers{};
  std::array<int64_t, 4> targetPlayers{};
  std::array<int32_t, 4> values{};
  void fields(auto&& f) { FIELDS(skillType, triggerPlayers, targetPlayers, values); }
};

struct P_GC_REMOVE_SKILLCARD_TO_DECK : net::MatchMessage<Packet_GC::GC_REMOVE_SKILLCARD_TO_DECK> {
  int32_t causeType = 0;
  // Has as many slots as counts, and both start as zeros, so a slot nobody filled shows type 0
  // with count 0.
  std::array<int32_t, 5> trapTypes{};
  std::array<int32_t, 5> counts{};
  void fields(auto&& f) { FIELDS(causeType, trapTypes, counts); }
};

struct P_GC_SKILL_STATE : net::MatchMessage<Packet_GC::GC_SKILL_STATE> {
  std::array<int32_t, 4> useRestriction{};
  std::array<int32_t, 4> useRestrictionTransform{};
  std::array<int32_t, 4> useRestrictionTransformIgnoreSpecialState{};
  std::array<int32_t, 4> reinforceRestrictionTransform{};
  // Three slots, while the other arrays in this message have four, so a loop over them must not
  // share one bound.
  std::array<int32_t, 3> useProbability{};
  std::array<int32_t, 4> useRestrictSkillCardRemainTurnByImprint{};
  // A single value starting at -1, separate from useGameMapItemRestrictionList, whose four slots
  // start at 0.
  int32_t useGameMapItemRestriction = -1;
  std::array<int32_t, 4> useGameMapItemRestrictionList{};
  void fields(auto&& f) {
    FIELDS(useRestriction, useRestrictionTransform, useRestrictionTransformIgnoreSpecialState,
           reinforceRestrictionTransform, useProbability, useRestrictSkillCardRemainTurnByImprint,
           useGameMapItemRestriction, useGameMapItemRestrictionList);
  }
};

struct P_GC_TAKE_SKILLCARD : net::MatchMessage<Packet_GC::GC_TAKE_SKILLCARD> {
  int32_t skillID = -1;
  int32_t enchatAbilityID = -1;
  bool useSkillWhenDraw = false;
  bool isInfinitySkill = false;
  bool isByTranscendAbility = false;
  bool isRedraw = false;
  bool isSelected = false;
  int32_t reinforceLevel = 1;
  int32_t reinforceTransform = 1;
  int32_t useTransform = 1;
  void fields(auto&& f) {
    FIELDS(skillID, enchatAbilityID, useSkillWhenDraw, isInfinitySkill, isByTranscendAbility, isRedraw,
           isSelected, reinforceLevel, reinforceTransform, useTransform);
  }
};

struct P_GC_RETURN_SKILLCARD : net::MatchMessage<Packet_GC::GC_RETURN_SKILLCARD> {
  // Up to three indexes in one message; -1 marks the slots nobody filled, since 0 can be a real
  // index.
  std::array<int32_t, 3> skillIdx{-1, -1, -1};
  void fields(auto&& f) { FIELDS(skillIdx); }
};

struct P_GC_REMOVE_SKILLCARD : net::MatchMessage<Packet_GC::GC_REMOVE_SKILLCARD> {
  int32_t skillIdx = -1;
  void fields(auto&& f) { FIELDS(skillIdx); }
};

struct P_GC_SELECT_SKILLCARD_LIST : net::MatchMessage<Packet_GC::GC_SELECT_SKILLCARD_LIST> {
  // The first five arrays repeat, three slots at a time, the id, enchant, level and transform
  // values that P_GC_TAKE_SKILLCARD holds for one card. A slot left alone reads -1, -1, 1, 1, 1
  // across them.
  std::array<int32_t, 3> skillID{-1, -1, -1};
  std::array<int32_t, 3> enchantAbilityID{-1, -1, -1};
  std::array<int32_t, 3> reinforceLevel{1, 1, 1};
  std::array<int32_t, 3> reinforceTransform{1, 1, 1};
  std::array<int32_t, 3> useTransform{1, 1, 1};
  int32_t causeType = -1;
  void fields(auto&& f) {
    FIELDS(skillID, enchantAbilityID, reinforceLevel, reinforceTransform, useTransform, causeType);
  }
};

struct P_GC_USE_SKILLCARD : net::MatchMessage<Packet_GC::GC_USE_SKILLCARD> {
  struct Result {
    enum Type : int32_t { RC_SUCCESS = 0, RC_AVOID = 1, RC_ERROR = 2 };
  };
  // 0 is RC_SUCCESS, so a message whose sender does not touch this reports success; RC_AVOID and
  // RC_ERROR have to be set explicitly.
  int32_t result = 0;  // a Result
  int32_t skillIndex = 0;
  int32_t skillId = -1;
  int32_t enchantAbilityId = 0;
  int64_t targetPlayerID = -1;
  int32_t targetBlockID = 0;
  bool isCharSkill = false;
  // An int32_t starting at -1 despite its name. As a bare condition -1 counts as true, so compare
  // it with a value instead.
  int32_t isActiveInfinityState = -1;
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  // Separate from the int32_t useTransform further down. Both are handed to the visitor, and
  // setting one leaves the other as it is.
  bool isUseTransform = false;
  int32_t startTurnEnhance = -1;
  bool isSupportSkill = false;
  int32_t currentTurnEnhance = -1;
  int32_t currentReinforceLevel = 1;
  int32_t useTransform = 1;
  void fields(auto&& f) {
    FIELDS(result, skillIndex, skillId, enchantAbilityId, targetPlayerID, targetBlockID, isCharSkill,
           isActiveInfinityState, imprintId, imprintLevel, isUseTransform, startTurnEnhance, isSupportSkill,
           currentTurnEnhance, currentReinforceLevel, useTransform);
  }
};

// Builds on PACKET_GAME_BASE and not on net::MatchMessage, so no packet id is named here.
struct P_GC_SKILL_ENCHANT_BLOCK : PACKET_GAME_BASE {
  int32_t blockID = 0;
  int32_t multipleValue = 0;
  int32_t limitCycle = 0;
  void fields(auto&& f) { FIELDS(blockID, multipleValue, limitCycle); }
};
