#pragma once

#include <cstdint>

namespace util {

// Rounds an amount to tens, as the servers do. It has to be 0 or more.
int64_t GetMoneyFromDoubleType(double dValue);

// Cuts off the fraction. 0 for what is no number, and never more than an amount can be.
int64_t wholeMoney(double value);

}  // namespace util
