#pragma once

#include <cstdint>

namespace util {
// True when the player has none of such an item: they are asked whether to go to the pet screen's shop then.
bool CheckOrMovePetShop(int32_t itemType, int32_t tabType, int32_t shopMenuType);
}  // namespace util
