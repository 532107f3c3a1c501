// Mastery boards.
#pragma once

#include "data/records/codec.h"

struct USER_MASTERY_INCREASE_INFO {
  int32_t masteryActiveRate = 0;
  int32_t masteryBuffActiveRate = 0;
  void fields(auto&& f) { FIELDS(masteryActiveRate, masteryBuffActiveRate); }
  int32_t TotalValue() const { return masteryActiveRate + masteryBuffActiveRate; }
};

// The mastery of one equipped item.
struct USER_MASTERY_EQUIP_INFO {
  USER_MASTERY_INCREASE_INFO increaseInfo;
  int32_t masteryAbilityId = -1;
  int32_t masteryAbilityValue = -1;
  void fields(auto&& f) { FIELDS(increaseInfo, masteryAbilityId, masteryAbilityValue); }
};

// The mastery board of one item.
struct USER_MASTERY_INFO {
  int32_t id = 0;
  int32_t type = 0;
  int32_t missionID = 0;
  int32_t missionCount = 0;
  int32_t missionValue = 0;        // the bonus of the mission
  int64_t limitTime = 0;           // when the bonus of the mission ends
  std::array<int32_t, 25> slot{};  // hundredths; below 0: closed
  int32_t rewardValue = 0;
  void fields(auto&& f) {
    FIELDS(id, type, missionID, missionCount, missionValue, limitTime, slot, rewardValue);
  }
};

struct USER_MASTERY_FRAGMENTS {
  int64_t _account_seq = 0;
  int32_t _masteryType = 0;
  int32_t _masteryId = 0;
  int32_t _quantity = 0;
  void fields(auto&& f) { FIELDS(_account_seq, _masteryType, _masteryId, _quantity); }
};
