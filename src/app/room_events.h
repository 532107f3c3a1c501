// What others learn of the room's coming and going.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

struct RoomEvents {
  engine::Event<> cleared;  // by ClearMatchRoom: the waiting room stops its count-down
  bool _isPrevMatchPlayedForLimitInAppPackage = false;  // the last room was no tutorial's
};
inline RoomEvents& roomEvents() { return gameState<RoomEvents>(); }
