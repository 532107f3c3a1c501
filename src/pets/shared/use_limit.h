// What the popup PET_USE_ITEM is told: the item, and how many of it the pet can use today. None of what is
// neither food nor a toy.
#pragma once

#include "pets/shared/popup_args.h"

PetItemArg itemUseOf(const USER_PET_INFO& pet, const USER_ITEM_OTHER& item);
