// The box gacha and the advertisement levels.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"

// The price of a single draw and of a ten-draw.
struct BOX_GACHA_INFO {
  ITEM_BASE itemOne;
  ITEM_BASE itemTen;
  void fields(auto&& f) { FIELDS(itemOne, itemTen); }
};

// The box of the season: draws made, the paid value, and one entry per prize slot, above 0 for a prize
// already drawn.
struct USER_BOX_GACHA_INFO {
  int32_t season = 0;
  int32_t runCnt = 0;
  int32_t paid = 0;
  std::array<int32_t, 128> ids{};
  void fields(auto&& f) { FIELDS(season, runCnt, paid, ids); }
};

// One level per advertisement programme.
struct USER_AD_LEVELUP_INFO {
  std::array<int32_t, 64> levels{};
  void fields(auto&& f) { FIELDS(levels); }
};
