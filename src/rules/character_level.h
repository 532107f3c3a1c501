#pragma once

#include <cstdint>

// The level that this experience amounts to: from 1 to the last level of the grade. 0 where the tables know
// none.
int32_t characterLevel(int32_t itemInfoID, int32_t grade, int64_t exp);
