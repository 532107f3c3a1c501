#pragma once

#include <cstdint>

constexpr int32_t firstMap = 1;  // the plain one, which is open to everybody
