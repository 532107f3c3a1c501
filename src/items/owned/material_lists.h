// Which owned items would do as a part of a recipe or a collection. Each builder adds them to the list, which
// a request can name later; one that stands there already gets a count of one more. Levels and grades are
// those of the item's kind, and a type below 0 asks for nothing.
#pragma once

#include <vector>

#include "data/records/kinds.h"
#include "data/records/mission_records.h"
#include "items/owned/development.h"

struct ITEM_CRAFT;

namespace materials {

using List = std::vector<USE_MAKE_ITEM_PARTS>;

// Adds items that match exactly, without those that are equipped, locked or held back by a mode. Dice are
// never left out.
void GetCurrentItemList(ItemKind item_type, int32_t item_info_id, int32_t grade, int32_t enchant_value,
                        List& item_list);
// Includes those, and characters that have evolved from the wanted one.
void GetCurrentItemListIncludeEquip(ItemKind item_type, int32_t item_info_id, int32_t grade,
                                    int32_t enchant_value, List& item_list);
// Includes items that are better than the wanted one.
void GetCurrentCollectItemList(ItemKind item_type, int32_t item_info_id, int32_t grade, int32_t enchant_value,
                               List& item_list);

bool isOver(const ITEM_CRAFT& material);  // its time is over, so it can't be used for crafting any more
bool IsEquipItem(ItemKind item_type, int64_t item_seq);  // only for characters and cards
// For characters, cards and equipment. Items that the player doesn't have, and other kinds, count as locked.
bool IsLockItem(ItemKind itemType, int64_t seq);
bool isExpeditionLockItem(ItemKind itemType, int64_t seq);
Development developmentOf(ItemKind itemType, int64_t seq);

}  // namespace materials
