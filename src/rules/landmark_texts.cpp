#include "rules/landmark_texts.h"

#include "data/records/define.h"
#include "data/records/rows_map_tuning.h"
#include "text/string_manager.h"
#include "text/text_of.h"

std::string landmarkCondition(const ITEM_LANDMARK& row) {
  return text::of(text::format("active_condition_desc_{0}", row.activeCondition), row.activeConditionValue);
}

std::string landmarkAbility(const ITEM_LANDMARK& row, int32_t level, std::string_view between,
                            double addedRate) {
  const size_t step = std::clamp(level, 1, Define::MAX_ITEM_LANDMARK_LEVEL) - 1;
  std::string lines = text::of(text::format("distinctive_condition_desc_{0}", row.abilityConditionType()),
                               row.abilityPercents[step] + addedRate, row.abilityConditionValue2());
  const std::string ability = text::format("distinctive_ability_desc_{0}", row.abilityIds[step]);
  if (strings().IsStringKeyValid(ability)) lines.append(between).append(text::of(ability));
  return lines.append(between).append(
      text::of(text::format("charge_condition_desc_{0}", row.activeBonusType), row.activeBonusValue));
}
