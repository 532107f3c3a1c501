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

}  // namespace util
