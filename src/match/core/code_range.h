// Tables speak of causes and types of buffs by one number, or by all from the first to the last.
#pragma once

#include <cstdint>

struct CodeRange {
  constexpr CodeRange(int32_t only) : first(only), last(only) {}
  constexpr CodeRange(int32_t from, int32_t to) : first(from), last(to) {}
  // The first `count` numbers of a kind, after where it begins (Define::START_..._FOR_CAUSE).
  static constexpr CodeRange after(int32_t begin, int32_t count = 9999) { return {begin + 1, begin + count}; }

  constexpr bool contains(int32_t code) const { return first <= code && code <= last; }

  int32_t first, last;
};
