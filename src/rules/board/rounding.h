#pragma once

#include <cstdint>

namespace util {

// Rounds to tens, as the servers do.
int64_t GetMoneyFromDoubleType(double dValue);

// Cuts off the fraction. 0 for what is no number, and never more than an amount can be.
int64_t wholeMoney(double value);

}  // namespace util
