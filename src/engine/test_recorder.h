// A component that notes which of its hooks and methods are called.
#pragma once

#include <gmock/gmock.h>

#include "engine/world.h"

namespace engine {

struct Recorder : Component {
  std::vector<std::string>* said = nullptr;
  std::string label;
  Ref<Object> friendly;
  Ref<Recorder> other;
  void fields(FieldVisitor& f) override {
    f("label", label);
    f("friendly", friendly);
    f("other", other);
  }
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
inline const ComponentClass<Recorder> recorderClass{"Recorder",
                                                    {{"Hear", &Recorder::Hear}, {"Count", &Recorder::Count}}};

struct RecorderTest : testing::Test {
  std::vector<std::string> said;  // outlives the hooks that write to it
  World world;
  Object& object = Object::create("thing");
  Recorder& recorder = object.add<Recorder>();
  RecorderTest() { recorder.said = &said; }
  std::vector<std::string> take() { return std::exchange(said, {}); }
};

}  // namespace engine
