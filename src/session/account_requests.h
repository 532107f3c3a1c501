// Requests about accounts, the player's own and other people's.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_USER_INFO(int64_t accountSeq);
net::Sent Send_CG_USER_DETAIL_INFO(int64_t seq);
net::Sent Send_CG_ACCOUNT_WITHDRAWAL();

}  // namespace NetworkProcess
