// How wide the screen is for its height.
#pragma once

#include "engine/draw.h"

inline constexpr float layoutRatio = 1.7777778f;  // of the screens as they are drawn: 1280 by 720
inline float screenRatio() { return float(engine::Screen::width()) / float(engine::Screen::height()); }
