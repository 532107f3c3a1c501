// A feature publishes the odds of its own draws. They are asked for by a ticket's item type and id:
//
//   const OnOdds odds{[](int32_t itemType, int32_t id, std::vector<Prize>& prizes) {
//     if (itemType == ITEM_TYPE_GOODS) prizes = equallyLikely(...);
//   }};
#pragma once

#include "servers/answer.h"
#include "servers/draws.h"

namespace servers {

using OnOdds = Moment<struct Publishing, int32_t, int32_t, std::vector<Prize>&>;

inline std::vector<Prize> equallyLikely(std::span<const int32_t> ids) {
  std::vector<Prize> prizes;
  for (const int32_t id : ids) prizes.push_back({id, 0, 100});
  return prizes;
}

}  // namespace servers
