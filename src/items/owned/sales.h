// What a sale has brought so far. Several replies may belong to one sale, which begins with an empty total.
#pragma once

#include "core/game_state.h"
#include "data/records/kinds.h"

struct SaleTotal {
  int64_t price = 0;
  int32_t currency = 0;  // a Define::ITEM_TYPE

  void add(ItemKind itemType, int64_t value) {
    currency = itemType;
    price += value;
  }
};

struct Sales {
  SaleTotal characters, skillCards, goods;
};
inline Sales& sales() { return gameState<Sales>(); }
