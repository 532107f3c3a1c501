// The file of a piece of music for the lobby, by the number that the settings keep; the tables know it.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/hook.h"

inline engine::Hook<std::optional<std::string>(int32_t index)> lobbyMusicPath;
