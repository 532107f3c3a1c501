// The gift machine as the servers have told it: the player's tokens, and the draws of today.
#pragma once

#include "core/game_state.h"
#include "data/records/lobby_events.h"
#include "net/game/wire.h"

struct GiftMachine {
  USER_GPGACHA_INFO UserGPGachaInfo;
};
inline GiftMachine& giftMachine() { return gameState<GiftMachine>(); }

namespace util {
bool CanGpGacha();  // while its entry of the event guide runs
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_REFRESH_GP_GACHA_INFO();
net::Sent Send_CG_GP_GACHA_RUN();
net::Sent Send_CG_GP_GACHA_TOKEN_REWARD(const std::vector<int32_t>& tokenIds);
}  // namespace NetworkProcess
