// An owned mastery, and how it counts on an equipped item.
#pragma once

#include "data/records/mastery_records.h"

namespace ExtensionDefine {

// None for a mastery that no table knows.
std::optional<USER_MASTERY_EQUIP_INFO> ToMasteryEquipInfo(const USER_MASTERY_INFO& mastery);
USER_MASTERY_INFO ToMasteryInfo(const USER_MASTERY_EQUIP_INFO& equipped);
int32_t GetCharacterAbility(const USER_MASTERY_EQUIP_INFO& equipped);

}  // namespace ExtensionDefine

struct ITEM_DICE;
struct MASTERY_ABILITY_INFO;

// Which of a dice's own abilities a mastery raises: its ABILITY_TYPE. None for a mastery with another effect.
std::optional<int32_t> raisedDiceAbility(const MASTERY_ABILITY_INFO& mastery, const ITEM_DICE& dice);
