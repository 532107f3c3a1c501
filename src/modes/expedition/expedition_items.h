// The player's items as an expedition sees them: what each adds to its power, and which may go.
#pragma once

#include <map>

#include "data/records/kinds.h"
#include "items/loadouts/loadout_item.h"

namespace expeditions {

// The power of all items of one type; made anew for each list, as the tables and the week's ranks may change.
class PowerPoints {
 public:
  explicit PowerPoints(ItemKind itemType);
  int32_t GetItemPowerPoint(const LoadoutItem& item) const;  // 0 for one that is gone, or of another type

 private:
  int32_t rankPoint(int32_t key) const;
  int32_t of(const Character& character) const;
  int32_t of(const USER_ITEM_DICE& dice) const;
  int32_t of(const SkillCard& card) const;
  int32_t of(const Goods& goods) const;

  int32_t itemType_;
  std::map<int32_t, int32_t> characterGroups_;  // empty for other types
  // Places from 1 on, by what ranks items of this type: the group of a character, a dice's display order, the
  // type of a card or of equipment.
  std::map<int32_t, int32_t> ranks_;
};

void sortByPower(std::vector<LoadoutItem>& items, ItemKind itemType);  // the strongest first

// All that the player does not wear, the strongest first, also what a tournament or a raid holds.
std::vector<LoadoutItem> candidates(ItemKind itemType);
// What is neither worn nor held by a tournament or a raid. The second dice that the player wears is free.
std::vector<LoadoutItem> freeItems(ItemKind itemType);
bool hasFree(ItemKind itemType, size_t atLeast);

}  // namespace expeditions
