// Which messages answer a request. What else matters while it is unanswered, its base says (RequestKind).
#pragma once

#include "net/messages/message_registry.h"

namespace net::requests {

bool answers(const MessageKind& reply, const MessageKind& request);
bool hasOwnReply(const MessageKind& request);
bool canBeRepeated(const MessageKind& request);

}  // namespace net::requests
