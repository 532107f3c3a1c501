// Named values that screens and popups hand to each other:
//
//   context.AddContextData("PetId", 7);
//   const int32_t pet = context.GetValue("PetId", -1);
#pragma once

#include <any>
#include <memory>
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
  // Changes a value only if it is there already and has exactly this type.
  template <class T>
  void ChangeValue(std::string_view key, T value) {
    Entry changed = stored(std::move(value));
    const auto found = values_.find(key);
    if (found != values_.end() && found->second.value.type() == changed.value.type())
      found->second = std::move(changed);
  }

  bool Contains(std::string_view key) const { return values_.contains(key); }
  // Finds a value of that type or of a class derived from it, also behind a pointer, `Ref` or `shared_ptr`.
  // Nothing is converted: a 64-bit number is not found as an int32_t.
  template <class T>
  T GetValue(std::string_view key, T defaultValue = {}) const {
    const auto found = values_.find(key);
    if (found == values_.end()) return defaultValue;
    const Entry& entry = found->second;
    if (const T* same = std::any_cast<T>(&entry.value))
      return address(*same) != nullptr ? *same : defaultValue;
    auto* const base = entry.as<std::remove_pointer_t<decltype(address(defaultValue))>>();
    return base != nullptr ? holding(defaultValue, base, entry) : defaultValue;
  }
  std::string GetValue(std::string_view key, const char* defaultValue) const {
    return GetValue(key, std::string(defaultValue));
  }

  void Merge(const Context& other) {
    for (const auto& [key, value] : other.values_)
      if (!values_.emplace(key, value).second) throw std::invalid_argument("both contexts have " + key);
  }

 private:
  struct Entry {
    std::any value;
    void (*throwAddress)(const std::any&);
    std::shared_ptr<const void> owner;  // the owner of a shared object

    // Throws and catches the value's address, because C++ finds the base classes of an unknown type only
    // there.
    template <class Base>
    Base* as() const {
      try {
        throwAddress(value);
      } catch (Base* base) {
        return base;
      } catch (engine::Referable* handled) {
        if constexpr (std::is_polymorphic_v<Base>) return dynamic_cast<Base*>(handled);
      } catch (...) {
      }
      return nullptr;
    }
  };

  // clang-format off
  template <class T> static const T* address(const T& value) { return &value; }
  template <class T> static T* address(T* value) { return value; }
  template <class T> static T* address(const engine::Ref<T>& value) { return value.get(); }
  template <class T> static T* address(const std::shared_ptr<T>& value) { return value.get(); }
  // clang-format on

  template <class T, class Base>
  static T holding(const T& otherwise, Base* base, const Entry& entry) {
    if constexpr (std::is_same_v<T, std::shared_ptr<Base>>)
      return entry.owner ? T(entry.owner, base) : otherwise;
    else if constexpr (std::is_pointer_v<T> || std::is_base_of_v<engine::RefBase, T>)
      return base;
    else
      return *base;
  }

  static Entry stored(const char* text) { return stored(std::string(text)); }
  template <class T>
  static Entry stored(T value) {
    std::shared_ptr<const void> owner;
    if constexpr (requires { value.use_count(); }) owner = value;
    return {std::move(value), [](const std::any& held) { throw address(std::any_cast<const T&>(held)); },
            owner};
  }

  std::map<std::string, Entry, std::less<>> values_;
};

// Values that a widget carries for those who handle its click.
struct ContextComponent : engine::Component {
  ::Context Context;
};
