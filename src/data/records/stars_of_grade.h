// How many stars a grade of equipment shows. Characters have as many up to the gold grades, which have looks of
// their own.
#pragma once

#include <cstdint>

constexpr int32_t starsOfGrade(int32_t grade) { return grade + 2; }
