// The editions of skill cards that make kinds of their own.
#pragma once

#include <cstdint>

struct CardEditions {
  int32_t first, last;
  constexpr bool has(int32_t edition) const { return first <= edition && edition <= last; }
};
constexpr CardEditions collectionCards{50000, 59999}, transformedCards{60000, 69999};
constexpr int32_t withoutEdition = -1;
