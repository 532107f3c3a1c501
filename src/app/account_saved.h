// A `Saved` whose key names the account by itself, as older ones do. {account} stands for its number:
//
//   const AccountSaved<int64_t> shieldUsedAt{"{account}_VEY_SHIELD_USE_TIME"};
#pragma once

#include "core/saved.h"

std::string withAccount(const std::string& key);

template <class T>
class AccountSaved : public Saved<T> {
 public:
  explicit AccountSaved(std::string key, T fallback = {})
      : Saved<T>(std::move(key), std::move(fallback), withAccount) {}
};
