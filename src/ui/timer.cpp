/*
 * Shows a countdown through a routine that works out the value left from the whole time passed on
 * each round, so late frames don't add up to an error. SetTimer ends the former routine before it
 * starts the next.
 */
#include "ui/timer.h"

#include "core/time_manager.h"
#include "engine/world.h"
#include "text/string_manager.h"

namespace {
const engine::ComponentClass<Timer> registered{"Timer"};
}

void Timer::SetTimer(int64_t remainSec, std::function<void(const std::string&)> cb, float intervalSec) {
  counting_.end();
  counting_ = start(count(remainSec, std::move(cb), intervalSec));
}

engine::Routine Timer::count(int64_t remain, std::function<void(const std::string&)> tell, float interval) {
  const engine::Time& time = engine::World::current().time;
  const double began = time.real, step = std::max(interval, 0.001f);
  const int64_t serverBegan = now();
  for (;;) {
    // The server's clock has whole seconds only. It counts when it was set anew meanwhile.
    const double run = time.real - began, serverRun = double(now() - serverBegan);
    // With 101.1 s run here and 701 s on the server, the server's 701 count.
    const double passed = std::abs(serverRun - run) > 1 ? serverRun : run;
    const double steps = std::floor(passed / step + 1e-6);
    if (tell) tell(strings().TimeToStr(remain - int64_t(steps), true));
    // Waits for the next full step only: 2.3 s passed at step 1 give 0.7 s.
    co_await engine::realSeconds((steps + 1) * step - passed);
  }
}
