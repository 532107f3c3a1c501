// Events about the room for code that doesn't own it.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

struct RoomEvents {
  engine::Event<> cleared;  // by ClearMatchRoom; the waiting room then stops its count-down
  bool _isPrevMatchPlayedForLimitInAppPackage =
      false;  // false when it was a tutorial's, and before the first
};
inline RoomEvents& roomEvents() { return gameState<RoomEvents>(); }
