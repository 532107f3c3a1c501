// Grades, abilities and titles.
#pragma once

#include "data/records/kinds.h"
#include "text/string_tables.h"

class AbilityTexts : public virtual StringTables {
 public:
  // The stars of a character, dice, skill card, goods or landmark (Define::ITEM_TYPE).
  std::string GetStarString(ItemKind itemType, int32_t grade, bool isShort = false) const;

  std::string GetCharacterTitleDesc(int32_t titleID) const;
  std::string GetAbilityName(int32_t abilityType) const;
  // A missing text is its key, or with `isValidKey` "".
  std::string GetAbilityDesc(int32_t abilityType, bool isValidKey) const;

  static std::string AbilityCmp(int32_t abilityNum);  // by how much a value is higher or lower: "(↑3)"
  static bool IsValue(int32_t abilityValue) { return abilityValue >= 0; }
};
