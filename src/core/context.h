// Named values that screens and popups hand to each other:
//
//   context.AddContextData("PetId", 7);
//   const int32_t pet = context.GetValue("PetId", -1);
#pragma once

#include <any>
#include <string_view>

#include "engine/component.h"

class Context {
 public:
  // A key that is there already is an error of the caller.
  template <class T>
  void AddContextData(std::string_view key, T value) {
    if (!values_.try_emplace(std::string(key), stored(std::move(value))).second)
      throw std::invalid_argument("the context has " + std::string(key) + " already");
  }
  template <class T>
  void Set(std::string_view key, T value) {
    values_.insert_or_assign(std::string(key), stored(std::move(value)));
  }
  // Only what is there and of that type.
  template <class T>
  void ChangeValue(std::string_view key, T value) {
    if (find<T>(key) != nullptr) Set(key, std::move(value));
  }

  bool Contains(std::string_view key) const { return values_.contains(key); }
  // Types have to be the same: a 64-bit number is no int32_t.
  template <class T>
  T GetValue(std::string_view key, T defaultValue = {}) const {
    const T* found = find<T>(key);
    return found != nullptr ? *found : defaultValue;
  }
  std::string GetValue(std::string_view key, const char* defaultValue) const {
    return GetValue(key, std::string(defaultValue));
  }

  void Merge(const Context& other) {
    for (const auto& [key, value] : other.values_)
      if (!values_.emplace(key, value).second) throw std::invalid_argument("both contexts have " + key);
  }

 private:
  static std::string stored(const char* text) { return text; }
  template <class T>
  static T stored(T value) {
    return value;
  }
  template <class T>
  const T* find(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? nullptr : std::any_cast<T>(&found->second);
  }

  std::map<std::string, std::any, std::less<>> values_;
};

// Values that a widget carries for whoever hears of its click.
struct ContextComponent : engine::Component {
  ::Context Context;
};
