#pragma once

#include <cstdint>
#include <iterator>

namespace servers {

// The rooms of the world chat are numbered from 1, and each language has ten of them.
struct WorldChat {
  static constexpr const char* languages[] = {"en", "kr", "empty"};  // "empty": all others
  static constexpr int32_t roomsOfLanguage = 10, rooms = roomsOfLanguage * std::size(languages);
};

}  // namespace servers
