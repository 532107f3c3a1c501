// Why nothing can be saved, in the player's words.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct Trouble {
  std::string title, message;
};

// What keeps the game's home from taking that many bytes more, and what to do about it. None when it would
// take them, unless a `problem` was met there already.
std::optional<Trouble> homeTrouble(int64_t bytes, const std::string& problem = {});
