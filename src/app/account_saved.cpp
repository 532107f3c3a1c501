/*
 * Replaces the first {account} in a key with the number from ownKey().
 */
#include "app/account_saved.h"

#include "app/own_keys.h"

std::string withAccount(const std::string& key) {
  constexpr std::string_view number = "{account}";
  // A key without {account} makes find return npos, and replace then throws std::out_of_range.
  return std::string(key).replace(key.find(number), number.size(), std::to_string(ownKey()));
}
