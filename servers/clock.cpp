#include "servers/clock.h"

#include "engine/log.h"

namespace servers {

std::tm dateOf(int64_t time) {
  std::tm date{};
  const std::time_t seconds = time;
  gmtime_r(&seconds, &date);
  return date;
}

int64_t monthBegins(int64_t time, int monthsAhead) {
  const std::tm date = dateOf(time);
  std::tm first{.tm_mday = 1, .tm_mon = date.tm_mon + monthsAhead, .tm_year = date.tm_year};
  return timegm(&first);
}

void Clock::advance(double seconds) {
  const int64_t end = running_ + std::llround(std::max(seconds, 0.0) * perSecond);
  while (!timers_.empty() && timers_.begin()->first.first <= end) {
    const auto due = timers_.extract(timers_.begin());
    const auto& [action, period] = due.mapped();
    running_ = due.key().first;
    if (period > 0) {
      const int64_t beats = (end - running_) / period + 1;
      timers_.emplace(std::pair(running_ + beats * period, due.key().second), due.mapped());
    }
    engine::guarded("a timer of the servers", action);
  }
  running_ = end;
}

Clock::Timer Clock::after(double seconds, std::function<void()> action) {
  const int64_t due = running_ + std::llround(std::max(seconds, 0.0) * perSecond);
  timers_.emplace(std::pair(due, ++last_), Entry{std::move(action), 0});
  return last_;
}

Clock::Timer Clock::every(double seconds, std::function<void()> action) {
  const int64_t period = std::max<int64_t>(std::llround(seconds * perSecond), 1);
  timers_.emplace(std::pair(running_ + period, ++last_), Entry{std::move(action), period});
  return last_;
}

void Clock::cancel(Timer timer) {
  std::erase_if(timers_, [timer](const auto& entry) { return entry.first.second == timer; });
}

}  // namespace servers
