/*
 * Counts down in a routine that tells the time left at once and then after each interval, one less
 * each time. At 0 it goes on telling 0 until it is ended.
 */
#include "core/timer.h"

#include "text/string_manager.h"

namespace {
const engine::ComponentClass<Timer> registered{"Timer"};
}

void Timer::SetTimer(int64_t remainSec, std::function<void(const std::string&)> cb, float intervalSec) {
  // Otherwise two countdowns would tell their numbers in turn.
  counting_.end();
  counting_ = start(count(remainSec, std::move(cb), intervalSec));
}

engine::Routine Timer::count(int64_t remain, std::function<void(const std::string&)> tell, float interval) {
  for (;; --remain) {
    remain = std::max<int64_t>(remain, 0);
    if (tell) tell(StringManager::Instance().TimeToStr(remain, true));
    co_await engine::seconds(interval);
  }
}
