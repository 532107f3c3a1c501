#pragma once

#include <cstdint>

// The step that ends the walk over the stepping stones. The stones are numbered from 1, and it comes after them.
constexpr int32_t steppingGoal = 13;
