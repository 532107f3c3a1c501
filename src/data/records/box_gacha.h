// The box gacha, and the gifts for levels that an advert brings.
#pragma once

#include <algorithm>

#include "data/records/codec.h"
#include "data/records/item_base.h"

// What one draw and ten draws cost.
struct BOX_GACHA_INFO {
  ITEM_BASE itemOne;
  ITEM_BASE itemTen;
  void fields(auto&& f) { FIELDS(itemOne, itemTen); }
};

// A box holds each of its prizes once, until it is reset.
struct USER_BOX_GACHA_INFO {
  int32_t season = 0;
  int32_t runCnt = 0;
  int32_t paid = 0;
  std::array<int32_t, 128> ids{};      // of the prizes that were drawn; 0 or less: none
  std::array<int32_t, 128> PrevIds{};  // before the last run; this and the next two are not sent
  bool IsBoxGachaProduction = false;
  bool IsBoxGachaResult = false;
  void fields(auto&& f) { FIELDS(season, runCnt, paid, ids); }
  void ClearPrevBoxGachaId() { PrevIds.fill(-1); }
  // How many prizes were drawn.
  int32_t HasItemCount() const {
    return std::count_if(ids.begin(), ids.end(), [](int32_t id) { return id > 0; });
  }
  int32_t TotalItemCount() const;
  int32_t CurrentItemCount() const { return TotalItemCount() - HasItemCount(); }  // what is left in the box
};

// The gifts that an advert brings, by user level. A value above 0 stands for a gift.
struct USER_AD_LEVELUP_INFO {
  std::array<int32_t, 64> levels{};
  void fields(auto&& f) { FIELDS(levels); }
};
