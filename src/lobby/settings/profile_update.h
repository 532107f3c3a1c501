// The settings of the player's profile, which the game server keeps.
#pragma once

#include "data/records/user_account.h"
#include "net/game/wire.h"

namespace NetworkProcess {
net::Sent Send_CG_UPDATE_USER_INFO();
}

// What the player has chosen is written down and sent: to the game server, and a moment later to the chat.
void changeProfile(const std::function<void(USER_INFO&)>& choose);
