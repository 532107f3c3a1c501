// Why nothing can be saved, in the player's words.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct Trouble {
  std::string title, message;
};

// What keeps the game's home from taking that many bytes more, but at least a megabyte, and what to do about it.
// None when there is room for them and no `problem` is passed.
std::optional<Trouble> homeTrouble(int64_t bytes, const std::string& problem = {});
