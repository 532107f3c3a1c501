// The gift machine as the servers have told it: the player's tokens, and the draws of today.
#pragma once

#include "core/game_state.h"
#include "data/records/lobby_events.h"

struct GiftMachine {
  USER_GPGACHA_INFO UserGPGachaInfo;
};
inline GiftMachine& giftMachine() { return gameState<GiftMachine>(); }

namespace util {
bool CanGpGacha();  // while its entry of the event guide runs
}  // namespace util
