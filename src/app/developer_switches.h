// What a developer's login can leave out.
#pragma once

#include "core/game_state.h"

struct DeveloperSwitches {
  bool SkipTutorial_ = false, SkipLobbyPopup_ = false;
  bool IsChinaReal = false, IsChinaRealChild = false;  // as if the real name had been checked
};
inline DeveloperSwitches& developerSwitches() { return gameState<DeveloperSwitches>(); }
