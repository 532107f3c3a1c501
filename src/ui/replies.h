// How a scene's controller, a screen, a popup or a row hears the servers. The handlers have had the message
// before (net/game/wire.h).
//
//   on<P_GC_USER_MAIL_LIST>(*this, &Mailbox::refresh);  // a method or a lambda; void or Routine
//
//   const auto sent = net::send(request);  // a P_CG_CHECK_NICKNAME
//   if (const auto checked = co_await reply<P_GC_CHECK_NICKNAME>(sent)) show(checked->overlap);
#pragma once

#include "core/pauses.h"
#include "engine/event.h"
#include "net/game/dispatch.h"

class POPUP_Base;
class SceneMessageEx;

namespace net::detail {

template <class Reply, class Owner, class Listener>
void listenAs(Step step, Owner& owner, Listener listener) {
  static_assert(Reply::ID != 0, "a message without an id never arrives");
  listen(step, Reply::ID, owner,
         [hear = engine::detail::heardBy<Reply>(owner, std::move(listener))](const PACKET_BASE& message) {
           hear(message.as<Reply>());
         });
}

}  // namespace net::detail

// Heard while the owner is shown: first by the scene's controller, then by screens and their parts, last by
// popups. An owner has one listener for a message, so it may say this each time that it is set up.
template <class Reply, class Owner, class Listener>
void on(Owner& owner, Listener listener) {
  constexpr net::Step step = std::is_base_of_v<SceneMessageEx, Owner> ? net::Step::controller
                             : std::is_base_of_v<POPUP_Base, Owner>   ? net::Step::popup
                                                                      : net::Step::screen;
  net::detail::listenAs<Reply>(step, owner, std::move(listener));
}

// As `on`, but before the handlers: for listeners that must see what was there before the message changes it.
template <class Reply, class Owner, class Listener>
void onBeforeStores(Owner& owner, Listener listener) {
  net::detail::listenAs<Reply>(net::Step::early, owner, std::move(listener));
}

// Awaited, it gives the reply to a request once everybody else has heard it. It gives nothing when the
// request was refused, by its sender or by the server, or when the connection is lost: the player has been
// told then. It listens from its making on, so make it in the frame that sends.
template <class Reply>
class [[nodiscard]] reply {
 public:
  explicit reply(const net::Sent& request) : pending_(net::awaitReply(request, Reply::ID, copy)) {}

  bool await_ready() { return false; }
  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> caller) {
    return wait_.await_suspend(caller);
  }
  std::optional<Reply> await_resume() {
    wait_.await_resume();
    const auto& message = static_cast<net::Awaited*>(pending_.state())->reply;
    if (!message) return std::nullopt;
    return std::move(static_cast<Reply&>(*message));
  }

 private:
  static MessagePtr copy(const PACKET_BASE& message) { return std::make_shared<Reply>(message.as<Reply>()); }

  engine::Pending pending_;
  engine::PendingWait wait_{pending_};
};

// Asks until it is told: the servers may refuse at first.
template <class Reply>
engine::Routine untilTold(std::function<net::Sent()> ask, Pauses pauses = Pauses(2, 60)) {
  while (!co_await reply<Reply>(ask())) co_await engine::seconds(pauses.next());
}
