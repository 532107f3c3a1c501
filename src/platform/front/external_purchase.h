#pragma once

// Told when something was bought for the game outside of it. The purchases' folder sets it.
inline constinit void (*onExternalPurchase)() = nullptr;
