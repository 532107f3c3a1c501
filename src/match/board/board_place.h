// How a board lies in the world, in a match and in the world run.
#pragma once

#include <cstdint>

#include "engine/math.h"

constexpr engine::Vec3 boardPlace{0, 0, -200};
constexpr float depthByHeight = 30;          // lower blocks stand in front
constexpr float overTheBoard = -400;         // the depth of what flies above all blocks
constexpr uint32_t boardGrass = 0x9ad884ff;  // the colour around the picture of the board
