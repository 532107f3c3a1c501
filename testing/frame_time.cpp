#include "testing/frame_time.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "engine/memory.h"
#include "engine/world.h"

namespace {

// The processor's time of this thread, so that a busy machine changes little.
double millisecondsWorked() {
  timespec now{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Slower frames are reported: the limit in milliseconds.
double slowFrameLimit() {
  static const double limit = [] {
    const char* const given = std::getenv("PAVLEK_SLOW_FRAMES");
    if (given == nullptr) return std::numeric_limits<double>::infinity();
    // The game reserves memory, too, though less. On a virtual machine a fresh page may cost a hundred times as
    // much.
    engine::reserveMemory(256);
    return std::atof(given);
  }();
  return limit;
}

double longest = 0;

}  // namespace

void timeFrame(engine::World& world, double seconds) {
  const double limit = slowFrameLimit();
  const double before = millisecondsWorked();
  world.frame(seconds);
  const double took = millisecondsWorked() - before;
  longest = std::max(longest, took);
  if (took > limit)
    std::printf("slow frame: %.0f ms in scene %d of %s\n", took, int{global().currentScene},
                testing::UnitTest::GetInstance()->current_test_info()->name());
}

double takeLongestFrame() { return std::exchange(longest, 0); }
