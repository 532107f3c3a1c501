#include "engine/task.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace engine {
namespace {

using testing::ElementsAre;
using Said = std::vector<std::string>;

Task<int> half(int number) {
  co_await seconds(0.1);
  if (number % 2 != 0) throw std::invalid_argument("odd");
  co_return number / 2;
}

Routine halves(std::vector<int> numbers, Said* said) {
  std::vector<Answer<int>> answers;
  std::vector<Pending> all;
  for (const int number : numbers) all.push_back(answers.emplace_back(startFree(half(number))));
  co_await whenAll(all);
  for (const auto& answer : answers) {
    try {
      said->push_back(std::to_string(co_await answer));
    } catch (const std::invalid_argument& error) {
      said->push_back(error.what());
    }
  }
}

TEST(Task, BringsItsResultOrItsError) {
  World world;
  Said said;
  startFree(halves({8, 3, 6}, &said));
  EXPECT_THAT(said, ElementsAre());
  for (int i = 0; i < 3; ++i) world.frame(0.1);
  EXPECT_THAT(said, ElementsAre("4", "odd", "3"));
}

TEST(Task, AWaitThatIsOverWhileItBeginsIsNotLost) {
  struct Hasty final : Wait {
    void arm(Execution& execution) override { execution.wake(execution.ticket()); }
  };
  Said said;
  startFree([](Said* said) -> Routine {
    co_await Hasty();
    said->push_back("on");
  }(&said));
  EXPECT_THAT(said, ElementsAre("on"));
}

struct Owner : Component {};
const ComponentClass<Owner> registered{"TaskTestOwner"};

Routine watch(Cancellation source, std::string name, Said* said) {
  const bool cut = co_await source.cuts(seconds(1));
  said->push_back(name + (cut ? " cut" : " done"));
  co_await seconds(0.2);
  said->push_back(name + " went on");
}
Routine quiet(Said* said) {
  said->push_back("begun");
  co_await seconds(1);
  said->push_back("never");
}

TEST(Cancellation, CutsWaitsAndEndsTasks) {
  World world;
  Said said;
  Object& object = Object::create("owner");
  const Cancellation gone = Cancellation::of(object.add<Owner>()), never;
  const Cancellation either = Cancellation::any({gone, never});
  startFree(watch(either, "first", &said));
  startFree(watch(never, "second", &said));
  const RoutineHandle ended = gone.start(quiet(&said));
  world.frame(0.1);
  object.destroyNow();
  EXPECT_TRUE(either.cancelled());
  EXPECT_TRUE(ended.done());
  EXPECT_THAT(std::exchange(said, {}), ElementsAre("begun", "first cut"));
  for (int i = 0; i < 10; ++i) world.frame(0.1);
  EXPECT_THAT(said, ElementsAre("first went on", "second done"));
  startFree(watch(gone, "late", &said));
  EXPECT_EQ(said.back(), "late cut");
}

TEST(Completion, CanBeCancelledOnceInPlaceOfItsEnd) {
  Said said;
  const Completion completion;
  startFree([](Completion completion, Said* said) -> Routine {
    try {
      co_await completion;
    } catch (const Cancelled&) {
      said->push_back("cancelled");
    }
  }(completion, &said));
  completion.cancel();
  completion.complete();
  EXPECT_THAT(said, ElementsAre("cancelled"));
}

TEST(Completion, OfSeveralTheCancelledOneEndsNoneButItself) {
  const Completion first, second;
  const Pending all = whenAll({first, second});
  first.cancel();
  EXPECT_FALSE(all.done());
  second.complete();
  EXPECT_TRUE(all.done());
}

}  // namespace
}  // namespace engine
