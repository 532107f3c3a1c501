// What the popup PET_USE_ITEM is told: the item, and how many of it the pet can use today. Empty for what is
// neither food nor a toy.
#pragma once

#include "core/context.h"
#include "data/records/pet_records.h"
#include "data/records/user_items.h"

Context GetItemUsePopupContext(const USER_PET_INFO& pet, const USER_ITEM_OTHER& item);
