// Moments at which a test can break the line for any kind of request, without replacing its answer.
#pragma once

#include "servers/answer.h"

namespace servers {

// Before the answer runs. If the connection is cut here, the request takes effect, but its reply is lost. If the
// request is refused here, that is its answer.
using OnRequest = Moment<struct Hearing, Connection&, const PACKET_BASE&>;
// The seconds until the answer runs can still be changed.
using OnDelay = Moment<struct Delaying, Connection&, const PACKET_BASE&, double&>;
// Before the answer is delayed and runs.
using OnWebRequest = Moment<struct HearingWeb, const WebRequest&>;
// The answer has run, and its reply can still be changed.
using OnWebReply = Moment<struct AnsweringWeb, const WebRequest&, WebReply&>;

}  // namespace servers
