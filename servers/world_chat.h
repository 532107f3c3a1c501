#pragma once

#include <cstdint>
#include <iterator>
#include <string>
#include <vector>

namespace servers {

class Servers;

// The rooms of the world chat are numbered from 1, and each language has ten of them.
struct WorldChat {
  static constexpr const char* languages[] = {"en", "kr", "empty"};  // "empty": all others
  static constexpr int32_t roomsOfLanguage = 10, rooms = roomsOfLanguage * std::size(languages);
};

// Everybody in the chat hears of it: a middleware::MEGAPHONE_TYPE, whose news it is, and what else belongs to it.
void announce(Servers& servers, int32_t megaphone, const std::vector<std::string>& parts);

}  // namespace servers
