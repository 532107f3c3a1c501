// Finds the piece of music that the player has chosen for the lobby, by the number that the settings keep. The
// tables, which stand above this folder, register the look-up here.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct LobbyMusic {
  using PathOf = std::optional<std::string> (*)(int32_t index);
  explicit LobbyMusic(PathOf lookUp) { pathOf = lookUp; }
  inline static PathOf pathOf = nullptr;
};
