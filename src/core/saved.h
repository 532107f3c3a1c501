// A value that outlasts restarts: a chosen sort, a "new" mark, a switch of the settings.
//
//   const Saved<int64_t> seenAt{"MALL_SEEN_"};  seenAt.of(offer).set(now);
//   const DeviceSaved<bool> vibrates{"Vibration", true};  if (vibrates) ...;
//
// Each account that plays on the device has a `Saved` of its own. A `DeviceSaved` is common to all, as are those
// that engine/settings.h reaches: the sound, the downloads, how lists are sorted. Newer builds read what older ones
// wrote, so no key may change.
#pragma once

#include <string>

#include "engine/numbers.h"
#include "engine/settings.h"

// Under this key stands what the keys of the account that logged in last begin with (app/settings_of_account.h).
inline constexpr const char* ownSettings = "SETTINGS_PLACE";

// Switches and enumerations are stored as whole numbers, 64-bit numbers as decimal text.
template <class T>
class Saved {
 public:
  explicit Saved(std::string key, T fallback = {}) : Saved(std::move(key), std::move(fallback), ofAccount) {}

  T get() const {
    if constexpr (std::is_same_v<T, std::string>) {
      return engine::settings::getText(key(), fallback_);
    } else if constexpr (std::is_same_v<T, float>) {
      return engine::settings::getFloat(key(), fallback_);
    } else if constexpr (std::is_same_v<T, int64_t>) {
      return engine::toNumber<T>(engine::settings::getText(key())).value_or(fallback_);
    } else if constexpr (std::is_same_v<T, bool>) {
      return engine::settings::getInt(key(), fallback_ ? 1 : 0) == 1;
    } else {
      return static_cast<T>(engine::settings::getInt(key(), static_cast<int>(fallback_)));
    }
  }
  operator T() const { return get(); }

  void set(const T& value) const {
    if constexpr (std::is_same_v<T, std::string>)
      engine::settings::setText(key(), value);
    else if constexpr (std::is_same_v<T, float>)
      engine::settings::setFloat(key(), value);
    else if constexpr (std::is_same_v<T, int64_t>)
      engine::settings::setText(key(), std::to_string(value));
    else
      engine::settings::setInt(key(), static_cast<int>(value));
  }
  bool exists() const { return engine::settings::has(key()); }
  void forget() const { engine::settings::remove(key()); }

  // The setting of one thing, whose number or name stands in the key for {}, or at its end.
  Saved of(int64_t id) const { return of(std::to_string(id)); }
  Saved of(std::string_view name) const {
    std::string key = key_;
    return Saved(key.replace(std::min(key.find("{}"), key.size()), 2, name), fallback_, place_);
  }

 protected:
  using Place = std::string (*)(const std::string& key);  // where it is stored
  Saved(std::string key, T fallback, Place place)
      : key_(std::move(key)), fallback_(std::move(fallback)), place_(place) {}

 private:
  static std::string ofAccount(const std::string& key) {
    return engine::settings::getText(ownSettings) + key;
  }
  std::string key() const { return place_(key_); }

  std::string key_;
  T fallback_;
  Place place_;
};

template <class T>
class DeviceSaved : public Saved<T> {
 public:
  explicit DeviceSaved(std::string key, T fallback = {})
      : Saved<T>(std::move(key), std::move(fallback), [](const std::string& plain) { return plain; }) {}
};
