#pragma once

#include "app/lobby_state.h"
#include "text/format.h"

namespace devtools {

// Asks the game server to let all throws show these faces from now on. 0 and 0 end it.
inline void fixDice(int64_t first, int64_t second) {
  NetworkProcess::Send_CG_CHEAT_COMMAND(text::format("fd {0} {1}", first, second));
}

}  // namespace devtools
