#include "engine/world.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/test_recorder.h"
#include "testing/log_watch.h"

namespace engine {
namespace {

using testing::ElementsAre;
using WorldTest = RecorderTest;

struct AllHooks : Component {
  std::vector<std::string>* said = nullptr;
  void created() override { said->push_back("created"); }
  void enabled() override { said->push_back("enabled"); }
  void fixedStep() override { said->push_back("fixedStep"); }
  void started() override { said->push_back("started"); }
  void update() override { said->push_back("update"); }
  void animate() override { said->push_back("animate"); }
  void lateUpdate() override { said->push_back("lateUpdate"); }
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

  Object& other = Object::create("other");
  other.setActive(false);
  other.add<AllHooks>().said = &said;
  other.setActive(true);
  world.frame(0.03);
  EXPECT_THAT(take(),
              ElementsAre("created", "enabled", "fixedStep", "started", "update", "animate", "lateUpdate"));
  other.destroyNow();
}

TEST_F(WorldTest, WhatAppearsInTheMiddleOfAFrameIsStartedBeforeItIsDrawn) {
  object.destroyNow();
  Object& other = Object::create("other");
  other.setActive(false);
  other.add<AllHooks>().said = &said;
  world.on(Phase::update, [&] { other.setActive(true); });
  take();
  world.frame(0.01);
  EXPECT_THAT(take(), ElementsAre("created", "enabled", "animate", "started", "lateUpdate"));
  world.frame(0.005);
  EXPECT_THAT(take(), ElementsAre("update", "animate", "lateUpdate"));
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

struct Sleeper : Component {
  std::vector<std::string>* said = nullptr;
  void paused(bool) override { said->push_back("paused"); }
  void focused(bool) override { said->push_back("focused"); }
  void quit() override { said->push_back("quit"); }
};

TEST(World, TellsOnlyThoseOfItsStateWhoHaveBeenCreated) {
  std::vector<std::string> said;
  {
    World world;
    Object& shown = Object::create("shown");
    Object& hidden = Object::create("hidden");
    hidden.setActive(false);  // so its component waits to be created
    for (Object* object : {&shown, &hidden}) object->add<Sleeper>().said = &said;
    world.pause(true);
    world.focus(false);
    EXPECT_THAT(said, ElementsAre("paused", "focused"));
    shown.setActive(false);
    world.pause(false);
  }
  EXPECT_THAT(said, ElementsAre("paused", "focused", "paused", "quit"));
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

TEST_F(WorldTest, AHookMayDestroyWhatItsObjectStandsIn) {
  struct Last : Component {
    void disabled() override { object().parent()->destroyNow(); }
  };
  Object& child = Object::create("child", &object);
  Object::create("sibling", &object).add<Recorder>().said = &said;
  child.add<Last>();
  const Ref<Object> outer(object), inner(child);
  child.destroyNow();
  EXPECT_FALSE(outer || inner);
  EXPECT_THAT(take(), ElementsAre("disabled", "disabled", "destroyed", "destroyed"));
  world.frame(0.1);
  EXPECT_THAT(take(), ElementsAre());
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

TEST_F(WorldTest, ASceneReplacesObjectsButNotPersistentOnes) {
  static int built;
  built = 0;
  static const Scene scene("scene_test", [] {
    ++built;
    Object::create("new");
  });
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
