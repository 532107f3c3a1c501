// What the player has bought or been granted for good, as the login tells it.
#pragma once

#include "core/game_state.h"
#include "data/records/user_account.h"

inline USER_PRIVILEGE_INFO& privileageInfo() { return gameState<USER_PRIVILEGE_INFO>(); }
