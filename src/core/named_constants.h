// Enumerations whose constants are also known by name:
//
//   struct war_state { NAMED_CONSTANTS(none = -1, ready, running) };
//   constantName(war_state::ready)
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text_parts.h"

// A value, where one is given, is a decimal number.
#define NAMED_CONSTANTS(...)                       \
  enum Type : int32_t { __VA_ARGS__ };             \
  friend const NamedConstants& constantsOf(Type) { \
    static const NamedConstants all(#__VA_ARGS__); \
    return all;                                    \
  }

class NamedConstants {
 public:
  explicit NamedConstants(std::string_view asInTheSource);
  std::string name(int32_t value) const;  // its digits when it has none
  std::optional<int32_t> value(std::string_view name) const;

 private:
  std::vector<std::pair<std::string_view, int32_t>> all_;
};

template <class T>
concept NamedConstant = requires(T constant) { constantsOf(constant); };

std::string constantName(NamedConstant auto constant) { return constantsOf(constant).name(constant); }

// Takes the first name off a list that is written as in the source: "first, second".
constexpr std::string_view takeListed(std::string_view& list) {
  const std::string_view item = list.substr(0, list.find(','));
  list.remove_prefix(std::min(item.size() + 1, list.size()));
  return engine::trimmed(item);
}
