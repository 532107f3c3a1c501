#pragma once

#include <cstdint>

namespace util {

// Rounds to tens, as the servers do.
int64_t GetMoneyFromDoubleType(double dValue);

}  // namespace util
