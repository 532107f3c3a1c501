// For questions whose answer tells all that is so by then, and which many things may bring about in one moment.
#pragma once

#include "core/game_state.h"
#include "net/game/wire.h"

namespace net {

// Sends the request, unless the last one of its kind has yet to leave.
template <class Request>
Sent askOnce(const Request& request) {
  struct Asked {
    Sent last;
  };
  Sent& last = gameState<Asked>().last;
  if (!last || last.state()->stage != Sent::Stage::queued) last = send(request);
  return last;
}

}  // namespace net
