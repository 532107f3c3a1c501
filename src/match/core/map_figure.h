// Some maps have a figure of their own that plays cards and bears buffs without a seat. Its theme shows it.
#pragma once

#include <cstdint>

constexpr int64_t figureOfTheMap = -999500;  // in place of a player's id
