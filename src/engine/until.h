// Waits for something, but not for ever:
//
//   co_await engine::until([&] { return isAnswered; }, 5);
#pragma once

#include "engine/world.h"

namespace engine {

// As `until` without a limit, but goes on after so many seconds by realTime() at the latest.
template <class Test>
auto until(Test test, double seconds) {
  return until([test = std::move(test), end = realTime() + seconds] { return test() || realTime() >= end; });
}

}  // namespace engine
