// A label that tells how long is left, by the server's clock:
//
//   Countdown remain{this, "Anchor/time"};
//   remain.until(sale.endTime, Countdown::daysOrClock, [this] { refresh(); });
//
// It is right again at once after its screen was hidden or the clock was set.
#pragma once

#include "ui/bound.h"

class Countdown {
 public:
  using Format = std::function<std::string(int64_t secondsLeft)>;
  static std::string clock(int64_t secondsLeft);                // 01:02:03
  static std::string minutes(int64_t secondsLeft);              // 02:03
  static std::string daysOrClock(int64_t secondsLeft);          // in days while more than one is left
  static std::string colouredDaysOrClock(int64_t secondsLeft);  // where the texts may colour the days

  Countdown(engine::Component* owner, std::string_view label, bool optional = false);

  // Begins a countdown in place of the last one. `over` is called once, in the first frame in which the label
  // is shown and nothing is left; never inside this call.
  void until(int64_t end, Format format = clock, std::function<void()> over = {});
  void stop();  // the text stays

  // For a label that is not bound. It counts for as long as `owner` lives.
  static void on(widget::Label& label, engine::Component& owner, int64_t end, Format format = clock,
                 std::function<void()> over = {});

 private:
  engine::Component* owner_;
  Bound<widget::Label> label_;
};
