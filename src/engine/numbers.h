// Numbers that are written as texts.
#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <string_view>

namespace engine {

// The number that is the whole text; none when anything else stands there, even a blank or a "+".
template <class Number>
std::optional<Number> toNumber(std::string_view text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

template <std::integral Number>
std::optional<Number> toNumber(std::string_view text, int base) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

}  // namespace engine
