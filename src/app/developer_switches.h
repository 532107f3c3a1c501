// What a developer's login can leave out.
#pragma once

#include "core/game_state.h"

struct DeveloperSwitches {
  bool SkipTutorial = false, SkipLobbyPopup = false;
  bool IsChinaReal = false, IsChinaRealChild = false;  // as if the real name had been checked
};
inline DeveloperSwitches& developerSwitches() { return gameState<DeveloperSwitches>(); }
