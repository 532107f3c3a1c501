// What goods (the equipment) do, by their level and everything that raises it.
#pragma once

#include "text/string_tables.h"

struct USER_ITEM_ADDITIONAL_VALUE;

struct GoodsDesc {
  int32_t itemInfoID = 0;
  int32_t level = 1;
  int32_t transcendGrade = 0;
  int32_t transcendAbilityID = 0;
  int64_t termTimeLimit = -1;    // when the owner's goods expire; above 0
  int32_t abilityPlusValue = 0;  // shown behind the first value
  int32_t abilityMinusValue = 0;
  int32_t mapAbilityValue = 0;
  int32_t masteryAbilityGoodsActiveRateIncreaseValue = 0;
  int32_t masteryAbilityGoodsActiveRateDecreaseValue = 0;
  int32_t playInfoGoodsRate = 0;
  const USER_ITEM_ADDITIONAL_VALUE* paramAdditionalValue = nullptr;  // gathered in the match
  bool isInGame = false;
  int64_t checkHologramTime = -1;  // the time whose events count; -1 is now
};

class GoodsTexts : public virtual StringTables {
 public:
  std::string GetGoodsDesc(const GoodsDesc& goods) const;  // "" for unknown goods
  // What the goods do now, and what at their last level.
  std::string GetGoodsMaxInfo(int32_t itemInfoID, int32_t level, int32_t transcendGrade,
                              bool isTranscend) const;
  std::string GetGoodsActiveCount(int32_t id, int32_t activeCount) const;  // how often they work in a match

  std::string GetGoodsTranscendAbilityName(int32_t transcendAbilityID) const;
  std::string GetGoodsTranscendAbilityDesc(int32_t transcendAbilityID) const;
};
