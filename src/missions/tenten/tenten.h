// The ten-ten event, for wins in a row, as the servers have told it.
#pragma once

#include "core/game_state.h"
#include "core/time_manager.h"
#include "data/records/mission_records.h"

struct TenTen {
  USER_CUSTOM_EVENT_INFO customEventInfo;
  bool tentenRewardReceived = false;  // and not shown yet
};
inline TenTen& tenTen() { return gameState<TenTen>(); }

namespace util {
inline bool IsTenTenEventTime() { return tenTen().customEventInfo.eventEndTime > now(); }
}  // namespace util
