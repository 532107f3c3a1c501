#include "engine/world.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "testing/log_watch.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct Recorder : Component {
  std::vector<std::string>* said = nullptr;
  std::string label;
  Ref<Object> friendly;
  Ref<Recorder> other;
  void fields(FieldVisitor& f) override { f("label", label), f("friendly", friendly), f("other", other); }
  void say(std::string what) {
    if (said != nullptr) said->push_back(what);
  }
  void enabled() override { say("enabled"); }
  void disabled() override { say("disabled"); }
  void started() override { say("started"); }
  void update() override { say("update"); }
  void destroyed() override { say("destroyed"); }
  void Hear(std::string what) { say("heard " + what); }
  Routine Count(int to) {
    for (int i = 1; i <= to; ++i) {
      say(std::to_string(i));
      co_await nextFrame();
    }
  }
};
const ComponentClass<Recorder> registered{"Recorder",
                                          {{"Hear", &Recorder::Hear}, {"Count", &Recorder::Count}}};

struct WorldTest : testing::Test {
  std::vector<std::string> said;  // outlives the hooks that write to it
  World world;
  Object& object = Object::create("thing");
  Recorder& recorder = object.add<Recorder>();
  WorldTest() { recorder.said = &said; }
  std::vector<std::string> take() { return std::exchange(said, {}); }
};

TEST_F(WorldTest, HooksComeInTheirOrder) {
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("started", "update"));
  object.setActive(false);
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("disabled"));
  object.setActive(true);
  object.destroy();
  EXPECT_TRUE(world.find("thing"));
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("enabled", "update", "disabled", "destroyed"));
  EXPECT_FALSE(world.find("thing"));
}

struct Broken : Component {
  [[noreturn]] static void fail() { throw std::runtime_error("on purpose"); }
  void created() override { fail(); }
  void enabled() override { fail(); }
  void started() override { fail(); }
  void update() override { fail(); }
  void lateUpdate() override { fail(); }
  void disabled() override { fail(); }
  void destroyed() override { fail(); }
};

TEST_F(WorldTest, AnErrorEndsOnlyTheHookThatItLeaves) {
  expectError("on purpose");
  std::vector<std::string> logged;
  const int listener = addLogListener([&](const LogEntry& entry) { logged.push_back(entry.text); });
  Object& outer = Object::create("outer");
  Broken& broken = outer.add<Broken>();
  broken.whenDestroyed([] { Broken::fail(); });
  object.setParent(&outer);
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("started", "update"));
  outer.destroyNow();
  EXPECT_THAT(take(), ElementsAre("disabled", "destroyed"));
  removeLogListener(listener);
  std::string hooks;
  for (const std::string& line : logged) hooks += line.substr(0, line.find(':')) + ' ';
  EXPECT_EQ(hooks,
            "Broken.created Broken.enabled Broken.started Broken.update Broken.lateUpdate Broken.disabled "
            "Broken.destroyed when destroyed ");
}

TEST_F(WorldTest, HandlesOfTheDestroyedTestAsNoneAndThrowWhenUsed) {
  const Ref<Object> ref(object);
  const Ref<Recorder> part(recorder);
  object.destroyNow();
  EXPECT_FALSE(ref);
  EXPECT_FALSE(part);
  EXPECT_EQ(ref, nullptr);
  EXPECT_THROW(ref->name(), NoneError);
}

TEST_F(WorldTest, ACopyRefersToItsOwnParts) {
  Object& child = Object::create("child", &object);
  recorder.label = "text";
  recorder.friendly = child;
  recorder.other = Ref<Recorder>(child.add<Recorder>());
  Object& copy = object.instantiate();
  EXPECT_EQ(copy.name(), "thing(Clone)");
  const auto twin = copy.get<Recorder>();
  EXPECT_EQ(twin->label, "text");
  EXPECT_EQ(twin->friendly, copy.find("child"));
  EXPECT_EQ(twin->other, copy.find("child")->get<Recorder>());
}

TEST_F(WorldTest, MethodsAreCalledByName) {
  EXPECT_EQ(object.send("Hear", std::string("hello")), 1);
  EXPECT_EQ(object.send("Unknown"), 0);
  object.send("Count", 2);
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("heard hello", "1", "started", "update", "2"));
  recorder.invoke("Hear", 0.15f);
  world.frame(0.1);
  take();
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("update", "heard "));
}

TEST_F(WorldTest, AStoppedRoutineGoesOnWhereItStood) {
  const RoutineHandle count = recorder.startByName("Count", 3);
  world.frame(0.1);
  count.stop();
  take();
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("update"));
  count.resume();
  EXPECT_THAT(take(), ElementsAre("3"));
  world.frame(0.1);
  EXPECT_TRUE(count.done());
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

Routine noteTheEnd(Pending other, std::vector<std::string>* said) {
  co_await other;
  said->push_back("over");
}

TEST_F(WorldTest, RoutinesWaitForTimesPhasesAndEachOther) {
  recorder.said = nullptr;
  const RoutineHandle handle = startFree(nested(&said));
  const auto waiter = startFree(noteTheEnd(handle, &said));
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("next"));
  world.frame(0.1);
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre());
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("quarter", "end", "on purpose"));
  handle.cancel();
  EXPECT_THAT(take(), ElementsAre("cancelled", "over"));
  EXPECT_TRUE(waiter.done());
}

TEST_F(WorldTest, ARestartedRoutineTakesThePlaceOfTheOneOfItsName) {
  recorder.start(recorder.Count(9), "other");
  const RoutineHandle first = recorder.start(recorder.Count(9), "count");
  const RoutineHandle waiter = startFree(noteTheEnd(first, &said));
  take();
  recorder.restart(recorder.Count(9), "count");
  EXPECT_TRUE(first.done());
  EXPECT_THAT(take(), ElementsAre("1"));
  world.frame(0.1);
  EXPECT_THAT(take(), testing::UnorderedElementsAre("started", "update", "2", "2", "over"));
  recorder.stop("count");
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("update", "3"));
}

TEST_F(WorldTest, AResumedRoutineStillEndsWithItsObject) {
  const RoutineHandle count = recorder.startByName("Count", 9);
  count.stop();
  count.resume();
  object.setActive(false);
  EXPECT_TRUE(count.done());
  object.setActive(true);
  take();
  count.resume();
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("started", "update"));
}

TEST_F(WorldTest, DelayedCallsComeAlsoToInactiveObjectsUntilTheyAreCancelled) {
  recorder.invoke("Hear", 0.1f, 0.25f);
  recorder.invoke("Count", 0.1f);
  recorder.cancelInvoke("Count");
  object.setActive(false);
  take();
  for (int i = 0; i < 10; ++i) world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre("heard ", "heard ", "heard ", "heard "));
  recorder.cancelInvoke();
  for (int i = 0; i < 10; ++i) world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre());
}

TEST_F(WorldTest, RoutinesEndWithTheirObject) {
  struct Guard {
    std::vector<std::string>* said;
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

TEST_F(WorldTest, ASceneReplacesObjectsButNotPersistentOnes) {
  static int built;
  built = 0;
  static const Scene scene("scene_test", [] { ++built, Object::create("new"); });
  Object::create("kept").keepAcrossScenes();
  world.loadScene("scene_test");
  EXPECT_TRUE(world.find("thing"));
  world.frame(0.1);
  EXPECT_EQ(built, 1);
  EXPECT_FALSE(world.find("thing"));
  EXPECT_TRUE(world.find("new"));
  EXPECT_TRUE(world.find("kept"));
}

}  // namespace
}  // namespace engine
