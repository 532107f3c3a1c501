/*
 * Tests routines frame by frame, through the texts they leave in `said`, which `take` hands over.
 * The tests cover pausing and resuming, waits for times, phases and other routines, cancelling,
 * restarting by name, and what becomes of routines when their object is switched off. The order of
 * the texts matters, as it shows whether something ran inside a call or in a later frame.
 */
#include "engine/routine.h"

#include "engine/test_recorder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using RoutineTest = RecorderTest;

TEST_F(RoutineTest, AStoppedRoutineGoesOnWhereItStood) {
  const RoutineHandle count = recorder.start(recorder.Count(3));
  world.frame(0.1);
  count.stop();
  take();
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("update"));
  // The "3" is there without another frame: resuming goes on inside the call.
  count.resume();
  EXPECT_THAT(take(), ElementsAre("3"));
  world.frame(0.1);
  EXPECT_TRUE(count.done());
  // The routine is done, so this does nothing and the last frame leaves just "update".
  count.resume();
  EXPECT_THAT(take(), ElementsAre("update"));
}

Routine sleepy(std::vector<std::string>* said) {
  co_await seconds(0);
  said->push_back("next");
  co_await seconds(0.25);
  said->push_back("quarter");
  co_await at(Phase::endOfFrame);
  said->push_back("end");
  // Kept in the promise of this task and thrown again in `nested` where it awaits it.
  throw std::runtime_error("on purpose");
}
Routine nested(std::vector<std::string>* said) {
  try {
    co_await sleepy(said);
  } catch (const std::runtime_error& error) {
    said->push_back(error.what());
  }
  try {
    co_await seconds(100);
  } catch (const Cancelled&) {
    said->push_back("cancelled");
  }
}

// Takes the handle by value, so what it waits for can't be deleted meanwhile.
Routine noteTheEnd(Pending other, std::vector<std::string>* said) {
  co_await other;
  said->push_back("over");
}

TEST_F(RoutineTest, RoutinesWaitForTimesPhasesAndEachOther) {
  recorder.said = nullptr;
  const RoutineHandle handle = startFree(nested(&said));
  const auto waiter = startFree(noteTheEnd(handle, &said));
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("next"));
  world.frame(0.1);
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre());
  // The quarter second began in the first frame. Two more frames of 0.1 aren't enough, the third
  // is; the end of that same frame brings "end" and the exception.
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("quarter", "end", "on purpose"));
  // Both texts appear inside the call: the wait of 100 seconds throws, `nested` ends, and its end
  // wakes the waiter.
  handle.cancel();
  EXPECT_THAT(take(), ElementsAre("cancelled", "over"));
  EXPECT_TRUE(waiter.done());
}

TEST_F(RoutineTest, ARestartedRoutineTakesThePlaceOfTheOneOfItsName) {
  recorder.start(recorder.Count(9), "other");
  const RoutineHandle first = recorder.start(recorder.Count(9), "count");
  const RoutineHandle waiter = startFree(noteTheEnd(first, &said));
  take();
  recorder.restart(recorder.Count(9), "count");
  // The replaced routine is done at once, but its waiter says "over" only in the next frame, since
  // ending a routine wakes with `finishLater`.
  EXPECT_TRUE(first.done());
  EXPECT_THAT(take(), ElementsAre("1"));
  world.frame(0.1);
  // Both counts say "2" in this frame, and their order isn't part of the test.
  EXPECT_THAT(take(), testing::UnorderedElementsAre("started", "update", "2", "2", "over"));
  recorder.stop("count");
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("update", "3"));
}

TEST_F(RoutineTest, AResumedRoutineStillEndsWithItsObject) {
  const RoutineHandle count = recorder.start(recorder.Count(9));
  count.stop();
  count.resume();
  object.setActive(false);
  EXPECT_TRUE(count.done());
  // Switching the object on again doesn't bring the ended routine back.
  object.setActive(true);
  take();
  count.resume();
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("started", "update"));
}

TEST_F(RoutineTest, RoutinesEndWithTheirObject) {
  struct Guard {
    std::vector<std::string>* said;
    // Runs when the coroutine's frame is destroyed. The loop has no end of its own, so "freed"
    // proves that switching the object off frees the routine, and just once.
    ~Guard() { said->push_back("freed"); }
  };
  recorder.said = nullptr;
  recorder.start([](std::vector<std::string>* said) -> Routine {
    Guard guard{said};
    while (true) co_await nextFrame();
  }(&said));
  world.frame(0.1);
  object.setActive(false);
  world.frame(0.1);
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("freed"));
}

}  // namespace
}  // namespace engine
