// What is remembered of a card, a clockwork ability or a toy that was used.
#pragma once

#include "match/core/player_hand.h"

// The live values of the description, as they were at the moment of use.
using UsedDynamicHistoryInfo = UIMessageSkillCardParameter::DynamicInfo;

struct UsedHistoryInfo {
  int64_t triggerPlayerId = 0;
  int64_t targetPlayerId = 0;  // 0 or -1: nobody; computers have ids below these
  int32_t targetBlockId = 0;   // below 1: none
  UsedDynamicHistoryInfo dynamicInfo = {};
};

struct UsedSkillInfo : UsedHistoryInfo {
  int32_t skillId = -1, enchantAbilityId = -1;
  bool isDrawAbility = false;  // it acted as it was drawn
  int64_t termTimeLimit = -1;
  int32_t transcendAbility = -1;
  bool isTransform = false;
  int32_t currentTurnEnhance = -1, currentReinforceLevel = 1, useTransform = 1;

  UIMessageSkillCardParameter parameter() const {
    return {.reinforceLevel = currentReinforceLevel,
            .useRestrictionTransform = useTransform,
            .triggerPlayerId = triggerPlayerId,
            .dynamicInfo = std::make_shared<UsedDynamicHistoryInfo>(dynamicInfo)};
  }
};

struct UsedClockWorkAbility : UsedHistoryInfo {
  int32_t abilityId = 0;
};

struct InstallToyInfo : UsedHistoryInfo {
  int32_t teamType = 0;  // 1: red, else blue
  int32_t abilityId = 0;
};
