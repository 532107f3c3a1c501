// What is wrong in an authored text, and where.
#pragma once

#include <algorithm>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

inline int lineOf(std::string_view text, ptrdiff_t offset) {
  return 1 + static_cast<int>(std::count(
                 text.begin(), text.begin() + std::clamp<ptrdiff_t>(offset, 0, std::ssize(text)), '\n'));
}

struct TextError : std::invalid_argument {
  TextError(const std::string& reason, int line) : std::invalid_argument(reason), line(line) {}
  int line;
};

}  // namespace engine
