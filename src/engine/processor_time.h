#pragma once

#include <time.h>

namespace engine {

// The seconds for which this thread has been at work. Other programs don't count, so a busy machine gives up no
// sooner.
inline double processorTime() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

}  // namespace engine
