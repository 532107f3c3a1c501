// The settings of the player's profile, which the game server keeps.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {
net::Sent Send_CG_UPDATE_USER_INFO();
}

void SendUpdateUserInfo();  // to the game server, and a moment later to the chat
