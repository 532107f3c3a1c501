// Called after each update of the wallet, to count what the player spends, with the id of the message that told
// it; 0 for none.
#pragma once

#include <cstdint>

inline constinit void (*onWalletReceived)(int32_t messageId) = nullptr;
