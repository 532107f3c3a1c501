#pragma once

#include <cstdint>
#include <string>

struct ITEM_GOODS;

// What the goods do, in a few words and with how strongly they do it at that level.
std::string goodsShortText(const ITEM_GOODS& row, int32_t level, int32_t transcendAbilityID);
