// How much dust a dice needs for its next grade: "MAX" when there is none.
#pragma once

#include <cstdint>
#include <string>

namespace text {

inline std::string dustNeed(int64_t dust) { return dust == 0 ? "[FFD941]MAX[-]" : std::to_string(dust); }

}  // namespace text
