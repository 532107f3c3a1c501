// The server's messages about a match: they wait in a queue and are played one at a time, in their order.
//
// What a message changes stands in its handler, which names itself after the message:
//
//   Routine Deferred_GC_PAY_TOLL(ingame_main& main, P_GC_PAY_TOLL p) {
//     Player& payer = main.ExpectPlayer(p.playerID);
//     co_await payer.PayToll(main.ExpectPlayer(p.toId), p.fromBeforeMoney, p.toBeforeMoney, ...);
//   }
//   const MatchHandler payToll{Deferred_GC_PAY_TOLL};
//
// Most of what is to be seen listens to the players and the blocks. What belongs to the message itself (an
// alert over the piece, an effect before the money moves, an offer's popup) is shown before or after the
// handler, which waits for it:
//
//   main.before<P_GC_PAY_TAX>(*this, &TaxAlerts::showTax);   // Routine (P_GC_PAY_TAX), Pending or void
//   main.after<P_GC_BUYOUT>(*this, &BuyoutPopup::offer);
//
// What is shown in the middle of a handler is a moment with a name (match_parts.h). A message that has no
// handler and that nobody shows is logged.
//
// What must not wait for earlier messages is taken on arrival: main.onArrival<P_GC_EMOTICON>(...).
#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string_view>

#include "engine/event.h"
#include "net/messages/packet_base.h"

class ingame_main;

// Makes a handler known. Stands beside it. A second one for the same message throws, so the program does not
// start.
class MatchHandler {
 public:
  template <class Message>
  explicit MatchHandler(engine::Routine (*handler)(ingame_main&, Message))
      : MatchHandler(Message::ID, [handler](ingame_main& main, const PACKET_GAME_BASE& message) {
          return handler(main, message.as<Message>());
        }) {}

  using Play = std::function<engine::Routine(ingame_main&, const PACKET_GAME_BASE&)>;
  static const Play* find(int32_t type);

 private:
  MatchHandler(int32_t type, Play play);
};

class MatchMessages {
 public:
  bool isIdle() const { return _packetQueue.empty() && !isPlaying_; }  // everything has been played
  // Whether such a message waits, of whomever or of one player.
  bool HasPacket(int32_t type) const;
  bool HasPacket(int32_t type, int64_t playerId) const;

  template <class Message, class Owner, class Listener>
  void before(Owner& owner, Listener listener) const {
    listen<Message>(before_[Message::ID], owner, std::move(listener));
  }
  template <class Message, class Owner, class Listener>
  void after(Owner& owner, Listener listener) const {
    listen<Message>(after_[Message::ID], owner, std::move(listener));
  }

  template <class Message, class Owner, class Listener>
  void onArrival(Owner& owner, Listener listener) const {
    listen<Message>(arrived_[Message::ID], owner, std::move(listener));
  }

  engine::Event<const PACKET_GAME_BASE&> played;  // any message, when all of it is over

  std::deque<std::shared_ptr<PACKET_GAME_BASE>> _packetQueue;

  // --- who watches asks the relay for what comes next (relay_pull.h)
  int32_t ReceivedRecordingSeq = 1;  // of the last message that came
  bool RequestIngameData = false;
  float ElapsedTimeSinceRequestIngameData = 0;
  bool _isObserveFinish = false;  // all has come that there is

 protected:
  bool isPlaying_ = false;
  using Shown = engine::Event<const PACKET_GAME_BASE&>;
  engine::Routine play(ingame_main& main, std::shared_ptr<PACKET_GAME_BASE> message);

  mutable std::map<int32_t, Shown> arrived_, before_, after_;  // by message type

 private:
  template <class Message, class Owner, class Listener>
  static void listen(Shown& shown, Owner& owner, Listener listener) {
    if constexpr (std::is_member_function_pointer_v<Listener>)
      shown.listen(owner, [&owner, listener](const PACKET_GAME_BASE& message) {
        return std::invoke(listener, owner, message.as<Message>());
      });
    else
      shown.listen(owner,
                   [listener](const PACKET_GAME_BASE& message) { return listener(message.as<Message>()); });
  }
};
