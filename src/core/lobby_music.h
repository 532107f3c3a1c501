// Which piece a number in the settings stands for; the tables know.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct LobbyMusic {
  using PathOf = std::optional<std::string> (*)(int32_t index);
  explicit LobbyMusic(PathOf lookUp) { pathOf = lookUp; }
  inline static PathOf pathOf = nullptr;
};
