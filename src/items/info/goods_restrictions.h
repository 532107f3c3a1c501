// Which kinds of equipment can't be worn together with a piece.
#pragma once

#include <cstdint>
#include <string>

namespace util {
void ShowGoodsEquipRestrictPopup(std::string goodsName, int32_t goodsType);
}
