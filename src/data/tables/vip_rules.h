// What a VIP grade brings.
#pragma once

#include <cstdint>

#include "data/tables/ui_define.h"

namespace util {

bool IsVipRewardEnabled(int32_t type, int32_t vipGrade);  // a VIP_REWARD_TYPE
inline int32_t GetVipDispLevel(int32_t vipGrade) { return vipGrade; }
// Whether a product that asks for this grade is marked as one for VIPs. Every player has the first grade.
inline bool isForVips(int32_t neededGrade) { return GetVipDispLevel(neededGrade) > 1; }
// Which of the four cards shows the grade, from 0.
inline int32_t vipCardOf(int32_t vipGrade) {
  return (vipGrade > UIDefine::VipCard1LimitLevel) + (vipGrade > UIDefine::VipCard2LimitLevel) +
         (vipGrade > UIDefine::VipCard3LimitLevel);
}

}  // namespace util
