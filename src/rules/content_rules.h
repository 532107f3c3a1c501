// Whether a content is open at the moment, by the schedules that the servers sent.
#pragma once

#include <cstdint>

struct LADDER_SCHEDULE_INFO;

namespace util {

bool CanMatchingCard();
bool CanLuckyDraw();
bool CanSteppingStone();
bool CanTrialMode();
bool IsValidLadderScheduleTime(const LADDER_SCHEDULE_INFO* info);  // not over yet

bool IsClearSteppingStone();
bool IsNewSteppingStone();  // a step can be taken
bool IsPlacementUser();     // still being placed in the ladder

}  // namespace util
