// Mastery boards.
#pragma once

#include "data/records/codec.h"

struct USER_MASTERY_INCREASE_INFO {
  int32_t masteryActiveRate = 0;
  int32_t masteryBuffActiveRate = 0;
  void fields(auto&& f) { FIELDS(masteryActiveRate, masteryBuffActiveRate); }
};

// The mastery of one equipped item.
struct USER_MASTERY_EQUIP_INFO {
  USER_MASTERY_INCREASE_INFO increaseInfo;
  int32_t masteryAbilityId = -1;
  int32_t masteryAbilityValue = -1;
  void fields(auto&& f) { FIELDS(increaseInfo, masteryAbilityId, masteryAbilityValue); }
};

// The mastery id (the item's mastery), its type, the running mastery mission with its progress count and its
// bonus value, the bonus's end time, the value of each of the 25 nodes, and the reward state.
struct USER_MASTERY_INFO {
  int32_t id = 0;
  int32_t type = 0;
  int32_t missionID = 0;
  int32_t missionCount = 0;
  int32_t missionValue = 0;
  int64_t limitTime = 0;
  std::array<int32_t, 25> slot{};
  int32_t rewardValue = 0;
  void fields(auto&& f) {
    FIELDS(id, type, missionID, missionCount, missionValue, limitTime, slot, rewardValue);
  }
};

// Mastery fragments held by the account. It offers Decoding and Clone() (a new record with the same four
// values); no message of the catalogue carries it.
struct USER_MASTERY_FRAGMENTS {
  int64_t _account_seq = 0;
  int32_t _masteryType = 0;
  int32_t _masteryId = 0;
  int32_t _quantity = 0;
  void fields(auto&& f) { FIELDS(_account_seq, _masteryType, _masteryId, _quantity); }
};
