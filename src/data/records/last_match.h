// What a player's record says of the last match, so that the lobby can tell it once.
#pragma once

#include "data/records/match_history.h"

constexpr int32_t endedWithoutThePlayer = 1;  // a `lastType`; 0: there is nothing to tell

inline void forgetLastMatch(USER_GAME_RECORD& record) {
  record.lastType = 0;
  record.lastWin = -1;
}
