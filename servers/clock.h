#pragma once

#include <cstdint>
#include <ctime>
#include <functional>
#include <map>

namespace servers {

inline constexpr int64_t hour = 3600, day = 24 * hour, week = 7 * day;  // in seconds
inline constexpr int64_t firstMonday = 4 * day;                         // since 1970

std::tm dateOf(int64_t time);
int64_t monthBegins(int64_t time, int monthsAhead = 0);

// The servers' time. It stands still but for `advance`. Days begin at 00:00 UTC.
class Clock {
 public:
  using Timer = uint64_t;  // 0 is none

  explicit Clock(int64_t now) { set(now); }

  int64_t now() const { return milliseconds() / 1000; }  // seconds since 1970
  int64_t milliseconds() const { return (origin_ + running_) / 1000; }
  int64_t today() const { return now() / day * day; }        // when it began
  int64_t tomorrow() const { return today() + day; }         // when it begins
  int64_t weekday() const { return (now() / day + 4) % 7; }  // 0 is Sunday; 1970 began on a Thursday
  int64_t weekNumber() const { return (now() - firstMonday) / week; }  // a week begins on Monday
  // Where contests are numbered from: the device remembers what it was told of those of an earlier start.
  int32_t minutes() const { return static_cast<int32_t>(now() / 60); }
  double running() const { return static_cast<double>(running_) / perSecond; }  // seconds that were advanced

  // For what can be done so many times a day: begins the count anew when its day is over.
  template <class Count>
  void renew(int64_t& resetTime, Count& count) const {
    if (now() < resetTime) return;
    resetTime = tomorrow();
    count = {};
  }

  // Timers run in the order of their times, each with the clock at its own.
  void advance(double seconds);
  // Another date. No timer runs sooner or later for it.
  void set(int64_t now) { origin_ = now * perSecond - running_; }

  Timer after(double seconds, std::function<void()> action);
  Timer every(double seconds, std::function<void()> action);  // an advance over several periods runs it once
  void cancel(Timer timer);
  void cancelAll() { timers_.clear(); }

 private:
  static constexpr int64_t perSecond = 1'000'000;
  struct Entry {
    std::function<void()> action;
    int64_t period;
  };

  int64_t origin_ = 0, running_ = 0;
  Timer last_ = 0;
  std::map<std::pair<int64_t, Timer>, Entry> timers_;
};

}  // namespace servers
