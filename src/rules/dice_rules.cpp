#include "rules/dice_rules.h"

#include "data/tables/data_manager.h"

namespace {

constexpr int32_t locked = -1;

// The lower half of a socket's value tells its state.
int32_t state(int64_t hole) { return static_cast<int32_t>(hole); }

template <class Test>
int32_t countHoles(const USER_ITEM_DICE& dice, Test test) {
  const ITEM_DICE* info = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  const int32_t count = info != nullptr ? std::clamp<int32_t>(info->holeCount, 0, dice.hole.size()) : 0;
  return std::count_if(dice.hole.begin(), dice.hole.begin() + count,
                       [&](int64_t hole) { return test(state(hole)); });
}

}  // namespace

bool ExtensionDefine::HaveWorkmanship(const USER_ITEM_DICE& dice) {
  return std::ranges::any_of(dice.hole, [](int64_t hole) { return state(hole) != locked; });
}

bool ExtensionDefine::IsWorkmanshipByDiceHole(const USER_ITEM_DICE& dice, DICE_HOLE::Type hole) {
  return hole >= 0 && hole < std::ssize(dice.hole) && state(dice.hole[hole]) != locked;
}

int32_t ExtensionDefine::GetHoleCount(const USER_ITEM_DICE& dice) {
  return countHoles(dice, [](int32_t hole) { return hole != locked; });
}

int32_t ExtensionDefine::GetEquippedHoleCount(const USER_ITEM_DICE& dice) {
  return countHoles(dice, [](int32_t hole) { return hole != locked && hole != 0; });
}

int32_t ExtensionDefine::GetLockHoleCount(const USER_ITEM_DICE& dice) {
  return countHoles(dice, [](int32_t hole) { return hole == locked; });
}

// A socket can be opened only while its whole value, not just the lower half, is that of a locked one.
DICE_HOLE::Type ExtensionDefine::GetLockDiceHole(const USER_ITEM_DICE& dice, const ITEM_DICE& info) {
  const int64_t first = std::ranges::find(dice.hole, locked) - dice.hole.begin();
  return first < std::min<int64_t>(info.holeCount, dice.hole.size()) ? DICE_HOLE::Type(first)
                                                                     : DICE_HOLE::HOLE_NA;
}

int32_t ExtensionDefine::GetStatValueAll(const EVENT_DICE_STAT_BUFF_INFO& buff, int32_t eAbilityType,
                                         int32_t holeCount) {
  int32_t sum = 0;
  for (const auto& ability : buff.eventDiceAbilities)
    if (ability.abilityType == eAbilityType) sum += ability.abilityStat;
  for (int32_t i = 0; i < std::min<int32_t>(holeCount, buff.bonusDiceAbilities.size()); ++i)
    if (buff.bonusDiceAbilities[i].abilityType == eAbilityType) sum += buff.bonusDiceAbilities[i].abilityStat;
  return sum;
}
