// An owned mastery, how it counts on an equipped item, and the texts of its ability.
#pragma once

#include <string>

#include "data/records/mastery_records.h"

namespace ExtensionDefine {

// None for a mastery that no table knows.
std::optional<USER_MASTERY_EQUIP_INFO> ToMasteryEquipInfo(const USER_MASTERY_INFO& mastery);
USER_MASTERY_INFO ToMasteryInfo(const USER_MASTERY_EQUIP_INFO& equipped);
int32_t GetCharacterAbility(const USER_MASTERY_EQUIP_INFO& equipped);
// The board gives hundredths of a percent, its mission whole percents.
double masteryPercent(const USER_MASTERY_INCREASE_INFO& increase);

}  // namespace ExtensionDefine

struct ITEM_DICE;
struct MASTERY_ABILITY_INFO;

// What the ability of a mastery is called and does. A dice's mastery may raise one of the dice's own abilities,
// which is then named in both; for the masteries of other items `dice` is null.
struct MasteryAbilityText {
  std::string name, description;
};
MasteryAbilityText textOf(const MASTERY_ABILITY_INFO& ability, const ITEM_DICE* dice);
