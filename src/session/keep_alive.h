// Pings, announced silences and the server's clock.
#pragma once

#include "app/server_times.h"
#include "net/game/wire.h"

namespace NetworkProcess {

// Seconds that the player may be away: in the background, on a page of the platform, in a purchase.
constexpr int32_t usualPingDelay = 45;
// Asks the game server not to mind missing pongs for so many seconds. Refused without a connection.
net::Sent Send_CG_DELAYED_PINGPONG(int32_t delay = usualPingDelay);

net::Sent Send_CG_SERVER_TIME();  // the reply sets TimeManager

// Sends it to the relay in a second. One that still waits is dropped.
void DelaySendPacket_Observer(MessagePtr request);

}  // namespace NetworkProcess
