// Equipment, pets, imprints and abilities at work in a match.
#pragma once

#include "data/records/match_extras.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the messages for equipment, pets, imprints and abilities during a match. Two requests,
// to change the dice and to use a pet, each have a match message of the same name stem; the
// remaining match messages report effects and changed counts. All are data with a fields hook, and
// the largest, P_GC_RUN_GOODS, gathers an item's run, its defence and its imprint in one message.
struct P_CG_CHANGE_DICE : net::Request<Packet_CG::CG_CHANGE_DICE> {
  int32_t slotId = 0;
  void fields(auto&& f) { FIELDS(slotId); }
};

struct P_CG_USE_PET_LANG : net::Request<Packet_CG::CG_USE_PET_LANG> {
  int32_t usePetSlot = 0;
  void fields(auto&& f) { FIELDS(usePetSlot); }
};

// Updates the count of one item in one slot for a named player; P_GC_UPDATE_GOODS_LIST_COUNT does
// it for up to eight records.
struct P_GC_UPDATE_GOODS_COUNT : net::MatchMessage<Packet_GC::GC_UPDATE_GOODS_COUNT> {
  int64_t targetPlayerID = 0;
  int32_t goodsID = 0;
  int32_t slotIdx = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) { FIELDS(targetPlayerID, goodsID, slotIdx, activeCount); }
};

struct P_GC_UPDATE_GOODS_LIST_COUNT : net::MatchMessage<Packet_GC::GC_UPDATE_GOODS_LIST_COUNT> {
  int64_t targetPlayerID = 0;
  // The cause is given once for the whole list, as a skill and an item id side by side.
  int32_t causeSkillID = 0;
  int32_t causeGoodsID = 0;
  std::array<USER_GOODS_LIST_UPDATE_COUNT_INFO, 8> infos;
  int32_t directionType = 0;
  void fields(auto&& f) { FIELDS(targetPlayerID, causeSkillID, causeGoodsID, infos, directionType); }
};

struct P_GC_CHANGE_DICE : net::MatchMessage<Packet_GC::GC_CHANGE_DICE> {
  bool isChangeSecondDice = false;
  // An int32_t, in contrast to the bool before it, so it can hold more than two values.
  int32_t enableSecond = 0;
  int32_t changeDiceId = 0;
  int32_t activeMicroDiceCtrl = 0;
  void fields(auto&& f) { FIELDS(isChangeSecondDice, enableSecond, changeDiceId, activeMicroDiceCtrl); }
};

struct P_GC_ACTIVE_CHAR_SPECIAL_ABILITY : net::MatchMessage<Packet_GC::GC_ACTIVE_CHAR_SPECIAL_ABILITY> {
  int32_t goodsId = 0;
  void fields(auto&& f) { FIELDS(goodsId); }
};

// Gives the imprint and its level as well as the ability type and value, so the effect can be
// shown without looking it up.
struct P_GC_RUN_IMPRINT : net::MatchMessage<Packet_GC::GC_RUN_IMPRINT> {
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  int64_t targetPlayerId = 0;
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  void fields(auto&& f) { FIELDS(imprintId, imprintLevel, targetPlayerId, abilityType, abilityValue); }
};

struct P_GC_UPDATE_SEAL_GOODS : net::MatchMessage<Packet_GC::GC_UPDATE_SEAL_GOODS> {
  // Two lists of eight, one of items and one of indexes; a 0 may be an unfilled slot, as both
  // start zeroed.
  std::array<int32_t, 8> sealGoodsList{};
  std::array<int32_t, 8> sealGoodsIndex{};
  void fields(auto&& f) { FIELDS(sealGoodsList, sealGoodsIndex); }
};

// Has the item, slot and count of P_GC_UPDATE_GOODS_COUNT but no player id.
struct P_GC_REFRESH_GOODS_INFO : net::MatchMessage<Packet_GC::GC_REFRESH_GOODS_INFO> {
  int32_t goodsID = 0;
  int32_t slotIdx = 0;
  int32_t activeCount = 0;
  void fields(auto&& f) { FIELDS(goodsID, slotIdx, activeCount); }
};

struct P_GC_CHANGE_GOODS_SLOT : net::MatchMessage<Packet_GC::GC_CHANGE_GOODS_SLOT> {
  // The direction matters: from and to are visited in this order, and swapping them would reverse
  // the move.
  int32_t fromGoodsSlotId = 0;
  int32_t toGoodsSlotId = 0;
  void fields(auto&& f) { FIELDS(fromGoodsSlotId, toGoodsSlotId); }
};

struct P_GC_INVOKE_MASTERY_ABILITY : net::MatchMessage<Packet_GC::GC_INVOKE_MASTERY_ABILITY> {
  int32_t masteryType = 0;
  // Seven records share the single masteryType above.
  std::array<MASTERY_ABILIY_UPDATE_LIST_INFO, 7> infos;
  void fields(auto&& f) { FIELDS(masteryType, infos); }
};

struct P_GC_IMPRINT_LEVEL_CONTROL : net::MatchMessage<Packet_GC::GC_IMPRINT_LEVEL_CONTROL> {
  // Four players with two level controls each, kept as three arrays instead of an array of
  // records.
  std::array<int64_t, 4> _targetPlayerId{};
  std::array<int32_t, 4> _controlLevelSkill{};
  std::array<int32_t, 4> _controlLevelGoods{};
  void fields(auto&& f) { FIELDS(_targetPlayerId, _controlLevelSkill, _controlLevelGoods); }
};

struct P_GC_ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO
    : net::MatchMessage<Packet_GC::GC_ADD_USER_GOODS_ACTIVE_RATE_DECREASE_INFO> {
  int64_t targetPlayerId = 0;
  int32_t causeType = 0;
  // The rate decrease is a whole record, while P_GC_UPDATE_PLAY_INFO_GOODS_RATE sends just one
  // number.
  USER_GOODS_ACTIVE_RATE_DECREASE_INFO userGoodsActiveRateDecreaseInfo;
  void fields(auto&& f) { FIELDS(targetPlayerId, causeType, userGoodsActiveRateDecreaseInfo); }
};

struct P_GC_UPDATE_PLAY_INFO_GOODS_RATE : net::MatchMessage<Packet_GC::GC_UPDATE_PLAY_INFO_GOODS_RATE> {
  int32_t goodsActiveRate = 0;
  void fields(auto&& f) { FIELDS(goodsActiveRate); }
};

struct P_GC_USE_PET_LANG : net::MatchMessage<Packet_GC::GC_USE_PET_LANG> {
  // The same slot member as in P_CG_USE_PET_LANG, so the request and the message can be compared
  // directly.
  int32_t usePetSlot = 0;
  void fields(auto&& f) { FIELDS(usePetSlot); }
};

struct P_GC_USE_PET_STAMINA : net::MatchMessage<Packet_GC::GC_USE_PET_STAMINA> {
  int32_t petUseStamina = 0;
  void fields(auto&& f) { FIELDS(petUseStamina); }
};

struct P_GC_INVOKE_ABILITY : net::MatchMessage<Packet_GC::GC_INVOKE_ABILITY> {
  int64_t targetPlayerID = 0;
  // Starts at -1, so a fresh message differs from one that carries type 0.
  int32_t abilityType = -1;
  int32_t arg = 0;
  // Five independent flags follow; more than one may be set at once, so test each by itself.
  bool isCharAbility = false;
  bool isDiceControlValue = false;
  bool isActiveResearchNote = false;
  bool isBossAbility = false;
  bool isSkillTarget = false;
  void fields(auto&& f) {
    FIELDS(targetPlayerID, abilityType, arg, isCharAbility, isDiceControlValue, isActiveResearchNote,
           isBossAbility, isSkillTarget);
  }
};

struct P_GC_RUN_GOODS : net::MatchMessage<Packet_GC::GC_RUN_GOODS> {
  // The struct only gives the enum a scope, so Normal and Delay do not spill into the message.
  struct TranscendEffectType {
    // A plain enum converts to int32_t by itself, so its values compare with isTranscendEffect
    // without a cast. They begin at 1, leaving 0 for neither.
    enum Type : int32_t { Normal = 1, Delay = 2 };
  };
  int64_t targetPlayerID = 0;
  int32_t goodsID = 0;
  int32_t slotIdx = 0;
  int32_t remainCount = 0;
  int32_t transcendAbilityId = 0;
  // The defending item has its own player and transcend ability, kept apart from targetPlayerID
  // and transcendAbilityId, which belong to the item that runs.
  int32_t activeDefeceGoodsId = 0;
  int64_t activeDefeceGoodsPlayerId = 0;
  int32_t activeDefenceTranscendAbilityId = 0;
  // These three describe an imprint and are all 0 unless filled in.
  int32_t imprintId = 0;
  int32_t imprintLevel = 0;
  int32_t imprintDirection = 0;
  int32_t activeGoodsValue100 = 0;
  // Not a yes or no, despite its name: 1 is Normal and 2 is Delay, so a bare truth test would
  // treat both alike.
  int32_t isTranscendEffect = 0;  // a TranscendEffectType
  bool haveRun = false;
  bool isMasteryProtection = false;
  void fields(auto&& f) {
    // The visiting order follows the declarations; a member inserted in the middle moves those
    // after it for every visitor.
    FIELDS(targetPlayerID, goodsID, slotIdx, remainCount, transcendAbilityId, activeDefeceGoodsId,
           activeDefeceGoodsPlayerId, activeDefenceTranscendAbilityId, imprintId, imprintLevel,
           imprintDirection, activeGoodsValue100, isTranscendEffect, haveRun, isMasteryProtection);
  }
};
