// Told after each update of the wallet, by whoever counts what the player spends. Without `checkSpot` it came
// with the reply to an action that is still to be counted itself.
#pragma once

inline constinit void (*onWalletReceived)(bool checkSpot) = nullptr;
