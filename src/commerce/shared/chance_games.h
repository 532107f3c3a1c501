// The requests of the lobby's small games of chance. Their replies are stored whatever screen is shown.
#pragma once

#include "core/game_state.h"
#include "data/records/item_base.h"
#include "data/records/lobby_events.h"
#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_ODD_RANK_REWARD();
net::Sent Send_CG_JACKPOT_BUY();
net::Sent Send_CG_JACKPOT_RECEIVE_HISTORY_REWARD(int32_t historySeason);

}  // namespace NetworkProcess
