#pragma once

// Called when something was bought for the game outside of it. The code for purchases sets this.
inline constinit void (*onExternalPurchase)() = nullptr;
