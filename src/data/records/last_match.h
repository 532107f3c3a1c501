// What a player's record says of the last match, so that the lobby can tell it once.
#pragma once

#include <cstdint>

constexpr int32_t endedWithoutThePlayer = 1;  // a `lastType`; 0: there is nothing to tell
