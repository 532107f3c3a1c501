#include "data/records/user_items.h"

#include "data/records/rows_skillcard_upgrade.h"

int32_t USER_ITEM_SKILL::GetTranscendLevel(
    std::span<const SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO> steps) const {
  const auto next =
      std::find_if(steps.begin(), steps.end(), [this](const auto& step) { return step.exp > transcendExp; });
  return static_cast<int32_t>(next - steps.begin());
}

bool USER_ITEM_SKILL::IsMaxChangeGold(const SKILLCARD_TRANSCEND_CONST_INFO& constants) const {
  return transcendEnchantCount >= constants.changeGoldMaxCount;
}
