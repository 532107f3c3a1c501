// Where dice are offered, the strongest comes first.
#pragma once

#include <array>

#include "data/records/user_items.h"

namespace util {

std::array<int64_t, 4> strengthOf(const USER_ITEM_DICE& dice);  // to be compared

}  // namespace util
