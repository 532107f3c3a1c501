// What can be told of a request from its kind alone: which messages answer it, and whether it matters if none does.
#pragma once

#include "net/messages/message_registry.h"

namespace net::requests {

bool answers(const MessageKind& reply, const MessageKind& request);
bool hasOwnReply(const MessageKind& request);
bool isQuestion(const MessageKind& request);  // changes nothing
bool isKeptUnanswered(int32_t request);
bool isSetting(int32_t request);
bool canBeRepeated(int32_t request);
bool isReport(int32_t request);
bool costsNothing(const MessageKind& request);

}  // namespace net::requests
