// The malls of the draws.
#pragma once

#include <cstdint>

// The first three are also the kinds of a VIP's free draws.
enum GACHA_MALL_INDEX : int32_t {
  GACHA_MALL_INDEX_CHARACTER,
  GACHA_MALL_INDEX_SKILLCARD,
  GACHA_MALL_INDEX_GOODS,
  GACHA_MALL_INDEX_DICE_DUST,
  GACHA_MALL_INDEX_IMPRINT_SKILLCARD,
  GACHA_MALL_INDEX_IMPRINT_GOODS
};
