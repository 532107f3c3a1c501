// The arguments of the popups of the mastery screen.
#pragma once

#include <functional>

#include "collection/mastery/mastery_board.h"

namespace mastery {

// MASTERY_POPUP_OKCANCEL
struct RunQuestion {
  int32_t masteryId = 0;
  MASTERY_CURRENCY_TYPE currencyType = MASTERY_CURRENCY_TYPE::TOPAZ;
  std::function<void(MASTERY_CURRENCY_TYPE)> run = {};  // is told what to pay with
};

// MASTERY_POPUP_MILEAGE_REWARD
struct RewardSteps {
  int32_t masteryId = -1;
  std::vector<RewardState> rewardStateList;
};

// COMMON_POPUP_MASTERY_ITEM_INFO
struct StepInfo {
  int32_t masteryId = 0;
  std::optional<REWARD_ITEM_INFO> rewardItem = {};  // none: the ability
};

// MASTERY_POPUP_ABILITY_CHANGE
struct AbilityChange {
  int32_t masteryId = -1;
  bool hasAbility = false;
};

}  // namespace mastery
