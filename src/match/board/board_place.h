// How a board lies in the world, in a match and in the world run.
#pragma once

#include "engine/math.h"

constexpr engine::Vec3 boardPlace{0, 0, -200};
constexpr float depthByHeight = 30;  // lower blocks stand in front
