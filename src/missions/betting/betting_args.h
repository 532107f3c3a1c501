// What the board of the mission betting is opened with.
#pragma once

#include <cstdint>
#include <vector>

struct MissionBettingArgs {
  std::vector<int32_t> UnlimitedSlotId, LimitedSlotId;  // four of each
  int64_t ScheduleEndTime = 0;
};

// The board closes: its day is over.
struct EVENT_MISSION_BETTING_POPUP_CLOSE {};
