// Called for each message that tells the player's wallet, before the handlers hear that message.
#pragma once

#include <cstdint>

struct WALLET_INFO;

namespace net {

inline constinit void (*onWallet)(const WALLET_INFO& told, int32_t messageId) = nullptr;

}  // namespace net
