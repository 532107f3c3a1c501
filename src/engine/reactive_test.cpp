#include "engine/reactive.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct Listener : Component {
  std::vector<int> heard;
  void hear(int number) { heard.push_back(number); }
};
const ComponentClass<Listener> registered{"ReactiveTestListener"};

struct ReactiveTest : testing::Test {
  World world;
  Object& object = Object::create("listener");
  Listener& listener = object.add<Listener>();
  std::vector<int> heard() { return std::exchange(listener.heard, {}); }
};

TEST_F(ReactiveTest, APropertyTellsItsValueThenChangesOnly) {
  Property<int> power{3};
  power.listen(listener, &Listener::hear);
  power = 3;
  power = 4;
  EXPECT_THAT(heard(), ElementsAre(3, 4));
  power.notify();
  EXPECT_THAT(heard(), ElementsAre(4));
  Property<int> copy = power;
  copy = 9;
  EXPECT_EQ(power, 4);
  object.destroyNow();
  power = 5;
  EXPECT_THAT(heard(), ElementsAre());
}

TEST_F(ReactiveTest, StreamsAreFilteredAndChanged) {
  Event<int> source;
  const Stream<int> stream([&](const Stream<int>::Listener& listener) { return source.listen(listener); });
  std::vector<std::string> said;
  const auto say = [&](std::string name) {
    return [&said, name](int value) { said.push_back(name + std::to_string(value)); };
  };
  Subscriptions all;
  all += stream.where([](int v) { return v % 2 == 0; }).listen(say("even "));
  all += stream.first().listen(say("first "));
  all += stream.changes().map([](int v) { return v * 10; }).listen(say("ten "));
  for (const int value : {1, 1, 4}) source(value);
  EXPECT_THAT(said, ElementsAre("first 1", "ten 10", "even 4", "ten 40"));
  all.end();
  EXPECT_FALSE(source.watched());
}

TEST_F(ReactiveTest, AStreamOfAValueRemembersWhatItHasTold) {
  Property<int> power{3};
  std::vector<int> first, changes;
  Subscriptions all;
  all += power.stream().first().listen([&](int value) { first.push_back(value); });
  all += power.stream().changes().listen([&](int value) { changes.push_back(value); });
  power.notify();
  power = 4;
  EXPECT_THAT(first, ElementsAre(3));
  EXPECT_THAT(changes, ElementsAre(3, 4));
}

TEST_F(ReactiveTest, AValueIsLookedAtEachFrame) {
  int money = 1, looks = 0;
  whenChanged([&] {
    ++looks;
    return money;
  }).listen(listener, &Listener::hear);
  world.frame(0.1);
  money = 2;
  world.frame(0.1);
  world.frame(0.1);
  EXPECT_THAT(heard(), ElementsAre(1, 2));
  object.destroyNow();
  looks = 0;
  world.frame(0.1);
  EXPECT_EQ(looks, 0) << "nobody listens any more";
}

TEST_F(ReactiveTest, AScreenHearsOfWhatHasChangedSinceItWasDrawn) {
  std::string shown = "old";
  int redraws = 0;
  changesOf([&] { return shown; }).listen(listener, [&] { ++redraws; });
  const auto frames = [&] {
    for (int i = 0; i < 10; ++i) world.frame(0.01);
    return std::exchange(redraws, 0);
  };
  EXPECT_EQ(frames(), 0);
  shown = "new";
  EXPECT_EQ(frames(), 1);
  EXPECT_EQ(frames(), 0);
}

}  // namespace
}  // namespace engine
