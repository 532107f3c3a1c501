#pragma once

#include <cstdint>
#include <string>

struct GoodsDesc;
struct ITEM_GOODS;

// What the goods do, in a few words and with how strongly they do it at that level.
std::string goodsShortText(const ITEM_GOODS& row, int32_t level, int32_t transcendAbilityID);
// The same behind the chance that they do it: "39%: Prize +24%".
std::string goodsShortText(const GoodsDesc& goods);
