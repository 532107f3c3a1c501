// A constant of an enumeration, for functions that also take the integer that a message or a table tells for one.
// Another enumeration's constant doesn't compile.
//
//   bool isMoney(KindOf<Define::ITEM_TYPE> itemType);
#pragma once

#include <concepts>
#include <cstdint>
#include <type_traits>

template <class Enumeration>
class KindOf {
 public:
  template <class T>
    requires std::same_as<T, int32_t> || std::same_as<T, typename Enumeration::Type>
  constexpr KindOf(T kind) : kind_(kind) {}
  constexpr operator int32_t() const { return kind_; }

  template <class Other>
    requires(std::is_enum_v<Other> && !std::same_as<Other, typename Enumeration::Type>)
  friend bool operator==(KindOf, Other) = delete;

 private:
  int32_t kind_;
};

// So that std::ranges can look one up among integers.
template <class Enumeration>
struct std::common_type<KindOf<Enumeration>, int32_t> {
  using type = int32_t;
};
template <class Enumeration>
struct std::common_type<int32_t, KindOf<Enumeration>> {
  using type = int32_t;
};
