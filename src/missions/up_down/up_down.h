// The hidden number as the servers have told it.
#pragma once

#include "core/game_state.h"
#include "data/records/item_base.h"
#include "data/records/lobby_events.h"
#include "net/game/wire.h"

struct UpDown {
  USER_UP_DOWN_INFO UserUpDownInfo{._targetValue = -1};  // below 0: not told yet
};
inline UpDown& upDown() { return gameState<UpDown>(); }

// Told by `publish` when the servers have told more.
struct EVENT_REFRESH_UPDOWN {
  std::array<ITEM_BASE, 2> _reward{};
  bool isImmediate = false;
};

namespace util {
bool CanUpDown();  // while its entry of the event guide runs, which needs an end
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_REFRESH_UP_DOWN_INFO();
net::Sent Send_CG_UP_DOWN_THROW();
net::Sent Send_CG_UP_DOWN_SELECT(int32_t slotIndex);
}  // namespace NetworkProcess
