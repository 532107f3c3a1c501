// What the game server was asked and hasn't answered: a record for each request, from its leaving to its answer. An
// error doesn't say which request it refuses, and a service may hang while the server still speaks. What that means for
// each of them is decided here.
#pragma once

#include <optional>

#include "core/pauses.h"
#include "engine/hook.h"
#include "net/game/questions.h"
#include "net/game/wire.h"

struct MessageKind;

class OpenRequests {
 public:
  enum class State {
    open,     // may be answered
    refused,  // an error may have meant it
    hanging,  // was left unanswered for long
    resting   // was refused each time, and waits until it is asked again
  };
  struct Request {
    net::Sent sent;
    const MessageKind* kind = nullptr;
    std::vector<uint8_t> bytes;
    bool isPlayers = false;    // who has asked for it
    bool isUnnoticed = false;  // the player's touches don't wait for it
    bool isRepeatable = false;
    std::shared_ptr<net::Questions::Mark> question = {};

    State state = State::open;
    int repeats = 0;                   // how often it was sent again
    Pauses pauses = Pauses(10, 3600);  // a hanging or refusing service rests before it is asked again
    double againAt = 0;  // when it may be sent again, unless it is open; in seconds of real time
  };

  static constexpr double answerTimeOut = 30;  // seconds of real time
  // Called when a question has been refused each time, or left unanswered. True: although refused, it is asked again.
  static inline engine::Hook<bool(int32_t request)> remainsOpen;

  // --- what happens
  void add(Request request) { requests_.push_back(std::move(request)); }  // has just left
  bool answer(int32_t message);  // whether the message answers a request that nobody should notice
  void refuse(bool isLocked, int32_t errorCode = -1);
  void update();
  void hurry();                      // the player may be waiting for what will be sent again
  std::optional<Request> takeDue();  // what has to be sent again now

  // --- what follows from it

  // The same request, if it must not leave a second time.
  const Request* onItsWay(const Request& request) const;
  // Whether the others needn't wait for it. While the guilds' service hangs, say, a question about the own guild must
  // not keep the player from buying something.
  bool needsNoLock(const Request& request) const;
  // Whether an error that comes now means nothing that the player has asked for.
  bool wouldRefuseOwn(bool isLocked, const net::Sent& lock) const;

 private:
  bool hangsFor(double seconds, const Request& one) const;
  bool someHang() const;  // so that an error may mean a request that no longer holds the lock

  std::vector<Request> requests_;  // in the order in which they have left
  int refusals_ = 0;               // of requests without a lock, until it is clear which were meant
  double heardAt_ = 0;
};
