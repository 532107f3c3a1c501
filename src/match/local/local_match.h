// Matches on this device, for two people who share it.
#pragma once

#include "core/game_state.h"

struct LocalMatch {
  std::array<std::string, 2> names;  // by seat
};

// Set while the next match is one of this device; the match takes it away.
inline std::optional<LocalMatch>& nextLocalMatch() { return gameState<std::optional<LocalMatch>>(); }

void beginLocalMatch();                         // between "player 1" and "player 2"
void beginLocalMatch(const LocalMatch& match);  // between those whom it names
