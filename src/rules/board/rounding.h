#pragma once

#include <cstdint>

namespace util {

// Rounds to tens, as the servers do.
int64_t GetMoneyFromDoubleType(double dValue);

// Without its fraction; 0 for what is no number, and no more than an amount can be.
int64_t wholeMoney(double value);

}  // namespace util
