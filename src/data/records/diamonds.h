#pragma once

#include "data/records/user_account.h"

// What the player can spend in diamonds: those that were given and those that were paid for.
constexpr int64_t diamondsIn(const WALLET_INFO& wallet) {
  return int64_t(uint64_t(wallet.cash_value) + uint64_t(wallet.cash_p_value));
}
