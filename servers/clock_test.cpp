#include "servers/clock.h"

#include <gmock/gmock.h>

namespace servers {
namespace {

TEST(StandInClock, RunsTimersInOrderWhateverTheDate) {
  Clock clock(1000);
  std::vector<std::string> ran;
  const auto note = [&](const char* what) { ran.push_back(what + std::to_string(clock.now())); };
  clock.after(5, [&] {
    note("late");
    clock.after(1, [&] { note("chained"); });
  });
  clock.every(2, [&] { note("beat"); });
  clock.cancel(clock.after(1, [&] { note("never"); }));
  clock.set(2000);
  clock.advance(7);
  clock.advance(1);
  EXPECT_THAT(ran, testing::ElementsAre("beat2002", "late2005", "chained2006", "beat2008"));
}

}  // namespace
}  // namespace servers
