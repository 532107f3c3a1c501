// What the wallet holds. A currency's row says all that tells it from the others.
#pragma once

#include <span>

#include "data/records/user_account.h"
#include "data/tables/ui_define.h"

struct Currency {
  int32_t itemType;  // a Define::ITEM_TYPE
  int64_t WALLET_INFO::* purse;
  int32_t limit = 0;  // the GLOBAL_DATA that says how much the purse can hold
  // Keys of the texts for a purse that is full, and for one that holds too little.
  const char *full = nullptr, *lacking = nullptr;
  UIDefine::DIRECT_MOVE_TYPE::Type shop = {};  // where there is more of it
  // Keys of the texts for a price: the currency's name, and how much of it is missing.
  const char *name = nullptr, *missing = nullptr;

  int64_t heldIn(const WALLET_INFO& wallet) const;  // given and paid diamonds are spent as one
};

std::span<const Currency> currencies();
const Currency* currencyOf(int32_t itemType);  // null for what no price can be in, or is owned in another way
bool isMoney(int32_t itemType);                // texts write it as an amount, not in pieces like gift points
