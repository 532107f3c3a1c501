// Where equipment is offered, the strongest comes first.
#pragma once

#include "items/owned/goods.h"

namespace util {

std::array<int64_t, 5> strengthOf(const Goods& goods);  // to be compared
std::vector<std::shared_ptr<Goods>> GetGoodsSortedList(std::vector<std::shared_ptr<Goods>> goodsList);

}  // namespace util
