// The time by which skill cards are judged.
#pragma once

#include <cstdint>

namespace util {

// The time at which a hologram has to be valid: now, but in a match the time of its start.
int64_t GetHologramLimitTime();
bool IsCheckSkillCardTimeLimit();  // whether cards can expire in this kind of match

}  // namespace util
