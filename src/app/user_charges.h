// When the player may next have what is free now and then: charges, shields, rewards for sharing.
#pragma once

#include "core/game_state.h"
#include "data/records/user_account.h"

inline USER_CHARGE_INFO& userChargeInfo() { return gameState<USER_CHARGE_INFO>(); }

int64_t GetFreeChargeCount();  // of Vey; they pile up as far as the VIP grade allows
