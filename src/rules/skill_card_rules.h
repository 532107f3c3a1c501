// The time by which skill cards are judged.
#pragma once

#include <cstdint>

namespace util {

// Holograms count as of now, in a match as of its start.
int64_t GetHologramLimitTime();
bool IsCheckSkillCardTimeLimit();  // whether cards can expire in this kind of match

}  // namespace util
