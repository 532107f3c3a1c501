/*
 * Steps a world by hand to check when tracked routines leave the count and when delayed actions
 * run.
 */
#include "core/coroutine_manager.h"

#include <gmock/gmock.h>

#include "testing/log_watch.h"

namespace {

engine::Routine last(float seconds, bool fails) {
  co_await engine::seconds(seconds);
  if (fails) throw std::runtime_error("broken animation");
}

struct TrackedRoutines : testing::Test {
  engine::World world;
  void pass(int seconds) {
    // Binary fractions hold 0.25 exactly, so four frames make a second without rounding errors.
    for (int i = 0; i < 4 * seconds; ++i) world.frame(0.25);
  }
};

TEST_F(TrackedRoutines, TellWhenTheLastHasEnded) {
  expectError("broken animation");
  CoroutineManager& manager = CoroutineManager::Instance();
  int complete = 0;
  const engine::Subscription listening = manager.OnAllCoroutinesComplete.listen([&] { ++complete; });
  manager.StartTrackedCoroutine(last(1, false));
  manager.StartTrackedCoroutine(last(2, true));
  EXPECT_EQ(manager.CoroutineCount(), 2);
  pass(1);
  // A short extra frame puts the routine that is due at one second clearly past its end.
  world.frame(0.1);
  EXPECT_EQ(manager.CoroutineCount(), 1);
  EXPECT_EQ(complete, 0);
  pass(2);
  EXPECT_EQ(manager.CoroutineCount(), 0);
  EXPECT_EQ(complete, 1);
}

TEST_F(TrackedRoutines, CallSomethingLaterUnlessThatIsCalledOff) {
  CoroutineManager& manager = CoroutineManager::Instance();
  int called = 0;
  manager.Invoke([&] { ++called; }, 1);
  manager.Invoke([&] { called += 10; }, 1).end();
  manager.Invoke(last(1, false), [&] { called += 100; });
  pass(2);
  // 1 from the plain action and 100 from the one after the routine; the cancelled one would have
  // added 10.
  EXPECT_EQ(called, 101);
}

}  // namespace
