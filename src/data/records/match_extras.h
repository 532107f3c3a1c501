// What belongs to a match: its quest, boosts, goods counters, mastery abilities that fired.
#pragma once

#include "data/records/codec.h"
#include "data/records/mail_records.h"

// The quest that a room offers, with its reward.
struct USER_INGAME_QUEST_INFO {
  int64_t clearPlayerId = 0;
  int64_t cval = 0;
  int64_t mission_seq = 0;
  int32_t complete_type = 0;
  int64_t complete_arg1 = 0;
  int32_t complete_arg2 = 0;
  int32_t complete_arg3 = 0;
  data::Text<128> mission_desc;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) {
    FIELDS(clearPlayerId, cval, mission_seq, complete_type, complete_arg1, complete_arg2, complete_arg3,
           mission_desc, rewardMailInfo);
  }
};

struct USER_BOOST_INFO {
  int32_t boostType = 0;
  int32_t boostValue = 0;
  int32_t boostLevel = 0;
  int32_t openAbilityId = 0;
  void fields(auto&& f) { FIELDS(boostType, boostValue, boostLevel, openAbilityId); }
};

struct USER_BOOST_DATA {
  std::array<USER_BOOST_INFO, 4> boostInfo;
  void fields(auto&& f) { FIELDS(boostInfo); }
};

// A goods item whose ability works less often.
struct USER_GOODS_ACTIVE_RATE_DECREASE_INFO {
  int32_t goodsId = 0;
  int32_t value = 0;
  void fields(auto&& f) { FIELDS(goodsId, value); }
};

// How often the ability of the goods in one slot can still work.
struct USER_GOODS_LIST_UPDATE_COUNT_INFO {
  int32_t _goodsID = -1;
  int32_t _slotIdx = -1;
  int32_t _activeCount = -1;
  bool _isMasteryProtection = false;
  void fields(auto&& f) { FIELDS(_goodsID, _slotIdx, _activeCount, _isMasteryProtection); }
};

// A mastery ability that took effect.
struct MASTERY_ABILIY_UPDATE_LIST_INFO {
  int32_t abilityType = 0;
  int32_t itemId = 0;
  int32_t activeValue = 0;
  void fields(auto&& f) { FIELDS(abilityType, itemId, activeValue); }
};
