// What a feature needs of the servers' connections: sending a request, and hearing what comes.
//
//   net::send(P_CG_USER_INFO{.guestAccID = accountSeq});
//   const net::OnMessage bought{[](const P_GC_BUY_ITEM_POWDER_MALL& reply) { ... }};
//
// A message is heard in three steps: by the handlers, by the scene (its controller, then its screens), by the open
// popups. Scenes and popups listen with `on` and `reply` (ui/replies.h).
#pragma once

#include "net/messages/packet_base.h"

namespace engine {
class Component;
}

namespace net {

// The client's connections, in the order in which each frame reads them.
enum class Line { game, observer, chat, guildChat };

bool isConnected(Line line = Line::game);

// --- sending

// A request to the game server on its way. An empty one stands for a request that its sender refused.
class Sent {
 public:
  enum class Stage {
    queued,
    left,      // sent, and may be answered
    released,  // its lock was lifted by a reply, or isn't held because a service hangs
    failed     // dropped, refused by the server, or its connection is gone
  };
  struct State {
    int32_t type = 0;
    Stage stage = Stage::queued;
    double leftAt = 0;  // in seconds of real time
  };

  Sent() = default;
  explicit Sent(std::shared_ptr<State> state) : state_(std::move(state)) {}
  explicit operator bool() const { return state_ != nullptr; }
  State* state() const { return state_.get(); }

 private:
  std::shared_ptr<State> state_;
};

// Sends a request to the game server. It leaves at the end of the frame's updates, behind all earlier
// requests. A locked request holds back those behind it until it is answered. Without a connection the
// request is dropped.
Sent send(const PACKET_BASE& request);
// Sends a request at once. Drops it without a connection, and while a locked request waits for its answer.
Sent sendNow(const PACKET_BASE& request);
// Sends a message to a chat server or the relay, immediately.
void send(Line line, const PACKET_BASE& request);

// --- hearing

// What a handler may answer: whether the scene and the popups hear the message too.
enum class Pass { on, stop };

// The connection that the message being heard came on; both chat servers speak the same messages.
Line heardOn();

namespace detail {

struct Handler {
  using Function = void (*)();
  Function function;
  Pass (*call)(Function, const PACKET_BASE&);
  int order;
};

template <class Result, class Message>
Pass callHandler(Handler::Function function, const PACKET_BASE& message) {
  static_assert(Message::ID != 0, "a message without an id never arrives");
  const auto typed = reinterpret_cast<Result (*)(const Message&)>(function);
  if constexpr (std::is_void_v<Result>) {
    typed(message.as<Message>());
    return Pass::on;
  } else
    return typed(message.as<Message>());
}

void addHandler(int32_t id, Handler handler);

}  // namespace detail

// What a message changes, wherever the player is. Takes a function, or a lambda that captures nothing.
struct OnMessage {
  // Handlers of one message run by rising `order`. Among equal ones the order is not defined.
  template <class Function>
  explicit OnMessage(Function function, int order = 0) {
    add(+function, order);
  }

 private:
  template <class Result, class Message>
  static void add(Result (*function)(const Message&), int order) {
    detail::addHandler(Message::ID, {reinterpret_cast<detail::Handler::Function>(function),
                                     detail::callHandler<Result, Message>, order});
  }
};

// As long as `match` lives, it gets every message that the handlers pass on, to keep: all of the game server's,
// and what the relay tells of a match that is watched.
void takeMessages(engine::Component& match, std::function<void(MessagePtr)> take);

// --- what happens to the connections

enum class Moment {
  connected,
  connectFailed,
  closing,  // the client is about to close it, if there still is one
  locked,   // a request left that must be answered before the next
  unlocked  // no request is waited for; told also when none was
};

// const net::At overlay{net::Moment::locked, [](net::Line) { showOverlay(); }};
struct At {
  At(Moment moment, void (*action)(Line));
};

}  // namespace net
