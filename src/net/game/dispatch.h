// From a whole message's bytes to all who hear it. Features use wire.h and ui/replies.h, which rest on this.
#pragma once

#include "engine/component.h"
#include "net/game/wire.h"

namespace net {

// Decodes a message and delivers it. False when it was not passed on: unknown, broken, one of too many from players, or
// stopped by a handler.
bool receive(Line line, int32_t type, std::span<const uint8_t> bytes);
// A message that is an object already, as are the replies that a lesson makes itself.
bool deliver(MessagePtr message, Line line = Line::game);

void tell(Moment moment, Line line);

// "GC_PING"; the number when no message has this id.
std::string messageName(int32_t id);
// The log's line for a message that is sent or was received.
void WriteLog(const PACKET_BASE& message, bool isSend);

// When a component hears a message. The handlers come after `early`.
enum class Step { early, controller, screen, popup };

// Calls `hear` while the owner is active and enabled. Replaces the owner's earlier listener for this step and
// id.
void listen(Step step, int32_t id, engine::Component& owner, std::function<void(const PACKET_BASE&)> hear);

// --- waiting for the reply to one request

struct Awaited : engine::PendingState {
  using Copy = MessagePtr (*)(const PACKET_BASE&);
  Sent request;
  int32_t replyType = 0;
  Copy copy = nullptr;
  MessagePtr reply;  // none when it is done without one
};

// The returned Pending's state is an `Awaited`, which gets the reply.
engine::Pending awaitReply(const Sent& request, int32_t replyType, Awaited::Copy copy);
void failAllWaits();  // for when the connection is lost
// Ends the waits whose request has failed, or was sent at `overdue` or before. True when somebody was still
// waiting for one of the latter that no other reply has released.
bool endHopelessWaits(double overdue);

}  // namespace net
