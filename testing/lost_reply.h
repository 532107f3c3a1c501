// The servers do what the next request of this kind asks, and the connection breaks before their reply. After
// that all goes on as usual.
//
//   loseReply<P_CG_RESELL_GOODS>(servers());
//   tap("btn_sell");
//   waitFor("The connection was lost");
#pragma once

#include "servers/servers.h"

template <class Request>
void loseReply(servers::Servers& servers) {
  servers.replace([](servers::Connection& connection, const Request& request) {
    connection.servers.restore();
    connection.cut();
    servers::Answer::find(Request::ID)->run(connection, request);
  });
}
