// The arguments of the popups of the mastery screen.
#pragma once

#include "collection/mastery/mastery_board.h"

namespace mastery {

// MASTERY_POPUP_OKCANCEL. Its `okActionContext` gets the "currencyType" to pay with.
struct RunQuestion {
  int32_t masteryId = 0;
  MASTERY_CURRENCY_TYPE currencyType = MASTERY_CURRENCY_TYPE::TOPAZ;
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
