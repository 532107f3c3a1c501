// Chances as the draws show them, and choosing by weight.
#pragma once

#include <span>
#include <string>
#include <utility>

namespace util {

// 0.0125 is "1.25%". Five significant decimals are shown as they are, more are rounded to four.
std::string GetProbValue(double itemProbValue);
std::string GetProbValueLegacy(double itemProbValue);  // three or four decimals: "1.250%"

// Weights need not add up to 1. The last entry when all are 0; -1 when there is none.
int Choose(std::span<const float> probs);
std::pair<int, float> Choose(std::span<const std::pair<int, float>> list);  // throws when there is none

// Maps x from the range A to B onto the range C to D, also beyond their ends.
template <std::floating_point T>
constexpr T Remap(T x, std::type_identity_t<T> A, std::type_identity_t<T> B, std::type_identity_t<T> C,
                  std::type_identity_t<T> D) {
  return (x - A) / (B - A) * (D - C) + C;
}

}  // namespace util
