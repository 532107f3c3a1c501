// Called for each message that tells the player's wallet, before the handlers hear that message.
#pragma once

#include <cstdint>

#include "engine/hook.h"

struct WALLET_INFO;

namespace net {

inline engine::Hook<void(const WALLET_INFO& told, int32_t messageId)> onWallet;

}  // namespace net
