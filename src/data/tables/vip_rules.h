// What a VIP grade brings.
#pragma once

#include <cstdint>

namespace util {

bool IsVipRewardEnabled(int32_t type, int32_t vipGrade);  // a VIP_REWARD_TYPE
inline int32_t GetVipDispLevel(int32_t vipGrade) { return vipGrade; }
// Which of the four cards shows the grade, from 0.
inline int32_t vipCardOf(int32_t vipGrade) { return (vipGrade >= 5) + (vipGrade >= 8) + (vipGrade >= 10); }

}  // namespace util
