// Nothing in the game uses this: take Countdown (ui/countdown.h).
//
// A count-down that somebody reads: its text comes at once and then again and again, also at 0.
#pragma once

#include "engine/component.h"

class Timer : public engine::Component {
 public:
  // Begins a countdown in place of the last one. Each interval of the server's time takes one second off it.
  void SetTimer(int64_t remainSec, std::function<void(const std::string&)> cb, float intervalSec = 1);

 private:
  static engine::Routine count(int64_t remain, std::function<void(const std::string&)> tell, float interval);
  engine::RoutineHandle counting_;
};
