#pragma once

#include "engine/hook.h"

// Called when something was bought for the game outside of it.
inline engine::Hook<void()> onExternalPurchase;
