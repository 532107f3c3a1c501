// Numbers in texts that the game itself is made of, such as scripts and curves.
#pragma once

#include <stdexcept>
#include <string>

#include "engine/numbers.h"

namespace engine {

// Reads a number like `toNumber`. A text that is none throws std::invalid_argument.
template <class Number>
Number expectNumber(std::string_view text) {
  if (const auto number = toNumber<Number>(text)) return *number;
  throw std::invalid_argument('"' + std::string(text) + "\" is no number");
}

}  // namespace engine
