// Called after each update of the wallet, to count what the player spends. `checkSpot` is false when the
// wallet came with the reply to an action that is counted by itself.
#pragma once

inline constinit void (*onWalletReceived)(bool checkSpot) = nullptr;
