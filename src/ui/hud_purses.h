// A screen that is paid in another money has the HUD show that: `showPurses()(Purses::medals)`.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

enum class Purses { none, usual, membership, medals, blockPieces, anguish, noneAndNoTools };

inline engine::Event<Purses>& showPurses() {
  struct PurseSwitch {
    engine::Event<Purses> asked;
  };
  return gameState<PurseSwitch>().asked;
}
