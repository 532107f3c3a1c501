// Numbers that are written as texts.
#pragma once

#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>

#include "engine/text_parts.h"

namespace engine {

// Reads a text that is nothing but a number. None when anything else stands there, even a blank, a "+" or the
// word "inf" or "nan". The base is ten unless another one is given.
template <class Number>
std::optional<Number> exactNumber(std::string_view text, std::same_as<int> auto... base) {
  Number number{};
  const char* const end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number, base...);
  if (error != std::errc() || stop != end) return {};
  if constexpr (std::floating_point<Number>)
    if (!std::isfinite(number)) return {};
  return number;
}

// Reads a number as people and servers write it: there may be blanks around it, and a "+" before it.
template <class Number>
std::optional<Number> toNumber(std::string_view text) {
  text = trimmed(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  return exactNumber<Number>(text);
}

}  // namespace engine
