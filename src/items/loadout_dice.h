// The name under a loadout's dice.
#pragma once

#include "data/records/rows_dice.h"
#include "data/records/user_items.h"
#include "data/tables/data_manager.h"
#include "text/text_of.h"

namespace items {

inline std::string loadoutDiceName(const USER_ITEM_DICE& dice) {  // "-" for an empty place
  const ITEM_DICE* row = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  return row ? text::of(row->nameIndex.view()) : "-";
}

}  // namespace items
