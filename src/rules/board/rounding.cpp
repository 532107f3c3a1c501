#include "rules/board/rounding.h"

namespace util {

int64_t GetMoneyFromDoubleType(double dValue) {
  const double tens = dValue * 0.1F + 0.5;
  constexpr double most = 9.2e17;  // ten times that is the largest amount there is
  return std::isfinite(tens) ? static_cast<int64_t>(std::clamp(tens, -most, most)) * 10 : 0;
}

int64_t wholeMoney(double value) {
  constexpr double most = 9.2e18;
  return std::isfinite(value) ? static_cast<int64_t>(std::clamp(value, -most, most)) : 0;
}

}  // namespace util
