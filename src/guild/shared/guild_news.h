// Raised when something about the player's guild has changed that its headquarters show.
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

inline engine::Event<>& guildChanged() {
  struct GuildNews {
    engine::Event<> changed;
  };
  return gameState<GuildNews>().changed;
}
