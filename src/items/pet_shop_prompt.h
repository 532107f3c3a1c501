#pragma once

#include <cstdint>
#include <functional>

#include "data/records/kinds.h"

namespace util {
// Both are true when the player has none of such an item: they are asked whether to go to its shop then. The
// second one leads there only from within the pet screen.
bool offerPetShop(ItemKind itemType, std::function<void()> goShopping);
bool CheckOrMovePetShop(ItemKind itemType, int32_t tabType, int32_t shopMenuType);
}  // namespace util
