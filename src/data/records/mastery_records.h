// Mastery boards.
#pragma once

#include <algorithm>

#include "data/records/codec.h"

struct MASTERY_ABILITY_INFO;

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
  bool addsAnything() const { return masteryAbilityId > 0 || increaseInfo.TotalValue() > 0; }
  void fields(auto&& f) { FIELDS(increaseInfo, masteryAbilityId, masteryAbilityValue); }
};

// The mastery board of one item.
struct USER_MASTERY_INFO {
  static constexpr int32_t nodeCount = 25;

  int32_t id = 0;
  int32_t type = 0;
  int32_t missionID = 0;
  int32_t missionCount = 0;
  int32_t missionValue = 0;               // the bonus of the mission
  int64_t limitTime = 0;                  // when that bonus ends
  std::array<int32_t, nodeCount> slot{};  // hundredths; below 0: closed
  int32_t rewardValue = 0;                // nodeCount: the board is complete
  int32_t _abilityId = -1;                // of a complete board
  void fields(auto&& f) {
    // The ability of a complete board is sent in place of the reward value.
    int32_t reward = _abilityId == -1 ? rewardValue : _abilityId;
    FIELDS(id, type, missionID, missionCount, missionValue, limitTime, slot, reward);
    if (!f.reading) return;
    rewardValue = std::min(reward, nodeCount);
    _abilityId = reward > nodeCount ? reward : -1;
  }

  int32_t GetMasteryValue() const;  // of all nodes, in hundredths
  float MasteryIncrease() const { return GetMasteryValue() / 100.f; }
  float TotalValue() const { return MasteryIncrease() + missionValue; }
  int32_t EnableNodeCount() const;
  bool IsAbilityIdValid() const { return AbilityId() != -1; }
  int32_t AbilityId() const { return rewardValue == nodeCount ? _abilityId : -1; }
  // These look into the tables.
  int32_t GoodsSkillCardType() const;  // the item or kind that is mastered, -1 for an unknown board
  bool HasAbility() const;             // the board is complete
  const MASTERY_ABILITY_INFO* AbilityInfo() const;

  // Takes the mission's bonus away once its time is over.
  void UpdateBuffTime(int64_t now);
};

struct USER_MASTERY_FRAGMENTS {
  int64_t _account_seq = 0;
  int32_t _masteryType = 0;
  int32_t _masteryId = 0;
  int32_t _quantity = 0;
  void fields(auto&& f) { FIELDS(_account_seq, _masteryType, _masteryId, _quantity); }
};
