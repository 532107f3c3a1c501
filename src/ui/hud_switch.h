// A screen that needs the whole window hides the HUD, and shows it again when it leaves: `showHud()(false)`.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

inline engine::Event<bool>& showHud() {
  struct HudSwitch {
    engine::Event<bool> asked;
  };
  return gameState<HudSwitch>().asked;
}
