// The room's record for tests, which set it up as they need it.
#pragma once

#include "app/game_global.h"

inline ROOM_INFO& testRoom() { return global().room_; }
