// Moments at which a line can fail, whatever the request was: a sweep over all kinds needs no answer
// replaced.
#pragma once

#include "servers/answer.h"

namespace servers {

// Before its answer runs. Who cuts the connection here loses the reply, not what the request does.
using OnRequest = Moment<struct Hearing, Connection&, const PACKET_BASE&>;
// Before its delay counts and its answer runs.
using OnWebRequest = Moment<struct HearingWeb, const WebRequest&>;
// The answer has run, and its reply can still be changed.
using OnWebReply = Moment<struct AnsweringWeb, const WebRequest&, WebReply&>;

}  // namespace servers
