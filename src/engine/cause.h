// Who has brought about what happens now: requests to the servers go by it. A touch, the back key and Enter say
// `player`; a routine keeps the cause with which it was started, over all its waits; everything else, such as what a
// message of the servers sets off, is the program's own.
#pragma once

namespace engine {

enum class Cause {
  program,
  player,
  again  // the program's, and it comes again and again: the player should notice nothing of it
};

Cause cause();
void setCause(Cause cause);  // until the present touch or the routine's step ends; a routine keeps it

// Holds for a scope, in which nothing is awaited.
class Because {
 public:
  explicit Because(Cause cause) : before_(engine::cause()) { setCause(cause); }
  Because(const Because&) = delete;
  ~Because() { setCause(before_); }

 private:
  Cause before_;
};

}  // namespace engine
