// How far the player has got with the adverts of a kind.
#pragma once

#include <cstdint>

struct ADS_INFO;

// How many of a kind were watched since the limit was last renewed, and how many may be. Both are 0 without a row.
struct AdvertViews {
  int32_t watched = 0, most = 0;
  int32_t left() const { return most - watched; }
};
AdvertViews viewsOf(const ADS_INFO* advert);
