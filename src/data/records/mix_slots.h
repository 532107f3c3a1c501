// The slots of a recipe by which skill cards are mixed.
#pragma once

#include "data/records/rows_skillcard.h"

// A slot asks for a certain card, for a certain level, or for any level in the recipe's range.
inline bool takesCard(const SKILLCARD_MIX_PROB_INFO& recipe, size_t slot, const ITEM_SKILLCARD& card) {
  if (recipe.slotSkillCardID[slot] >= 1) return card.id == recipe.slotSkillCardID[slot];
  if (recipe.slotGrade[slot] >= 2) return card.level == recipe.slotGrade[slot];
  return recipe.minGrade <= card.level && card.level <= recipe.maxGrade;
}
