// The kind of item that a function is asked about: a Define::ITEM_TYPE, or the integer that a message or a table
// tells for one. Another enumeration's constant doesn't compile.
#pragma once

#include <concepts>

#include "data/records/define_types.h"

class ItemKind {
 public:
  template <class T>
    requires std::same_as<T, int32_t> || std::same_as<T, Define::ITEM_TYPE::Type>
  constexpr ItemKind(T kind) : kind_(kind) {}
  constexpr operator int32_t() const { return kind_; }

 private:
  int32_t kind_;
};
