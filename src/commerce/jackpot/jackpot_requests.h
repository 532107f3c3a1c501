// Requests about the jackpot. Their replies are stored whatever screen is shown.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {
net::Sent Send_CG_REFRESH_USER_JACKPOT_INFO();
net::Sent Send_CG_JACKPOT_BUY();
net::Sent Send_CG_JACKPOT_RECEIVE_HISTORY_REWARD(int32_t historySeason);
}  // namespace NetworkProcess
