#pragma once

#include <string>
#include <string_view>

namespace engine {

// A byte as web addresses and stored settings write it where it has a meaning: "%" and two hexadecimal digits.
inline std::string percentCode(char byte) {
  constexpr std::string_view digits = "0123456789abcdef";
  const auto value = static_cast<unsigned char>(byte);
  return {'%', digits[value >> 4], digits[value & 15]};
}

}  // namespace engine
