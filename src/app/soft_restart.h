// The game begins again without the program ending.
#pragma once

#include "app/game_global.h"

inline constexpr const char* restartScene = "scene_clear";
inline void restartGame() { global().ChangeScene(restartScene); }
