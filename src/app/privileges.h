// What the player has bought or been granted for good, as the login tells it.
#pragma once

#include "app/game_global.h"

inline const USER_PRIVILEGE_INFO& privilegeInfo() { return global().privilegeInfo; }
