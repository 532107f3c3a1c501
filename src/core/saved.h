// A value that outlasts restarts: a chosen sort, a "new" mark, a switch of the settings.
//
//   const Saved<bool> vibrates{"Vibration", true};
//   if (vibrates) ...;  vibrates.set(false);
//   const Saved<int64_t> seenAt{"MALL_SEEN_"};  seenAt.of(account).set(now);  // one for each account
#pragma once

#include <string>

#include "engine/numbers.h"
#include "engine/settings.h"

// Switches and enumerations are stored as whole numbers, 64-bit numbers as decimal text.
template <class T>
class Saved {
 public:
  explicit Saved(std::string key, T fallback = {}) : key_(std::move(key)), fallback_(std::move(fallback)) {}

  T get() const {
    if constexpr (std::is_same_v<T, std::string>) {
      return engine::settings::getText(key_, fallback_);
    } else if constexpr (std::is_same_v<T, float>) {
      return engine::settings::getFloat(key_, fallback_);
    } else if constexpr (std::is_same_v<T, int64_t>) {
      return engine::toNumber<T>(engine::settings::getText(key_)).value_or(fallback_);
    } else if constexpr (std::is_same_v<T, bool>) {
      return engine::settings::getInt(key_, fallback_ ? 1 : 0) == 1;
    } else {
      return static_cast<T>(engine::settings::getInt(key_, static_cast<int>(fallback_)));
    }
  }
  operator T() const { return get(); }

  void set(const T& value) const {
    if constexpr (std::is_same_v<T, std::string>)
      engine::settings::setText(key_, value);
    else if constexpr (std::is_same_v<T, float>)
      engine::settings::setFloat(key_, value);
    else if constexpr (std::is_same_v<T, int64_t>)
      engine::settings::setText(key_, std::to_string(value));
    else
      engine::settings::setInt(key_, static_cast<int>(value));
  }
  bool exists() const { return engine::settings::has(key_); }
  void forget() const { engine::settings::remove(key_); }

  // The setting whose key has a number or a name at its end.
  Saved of(int64_t id) const { return of(std::to_string(id)); }
  Saved of(std::string_view name) const { return Saved(key_ + std::string(name), fallback_); }

 private:
  std::string key_;
  T fallback_;
};
