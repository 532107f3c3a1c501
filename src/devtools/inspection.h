// Components for people who look into the running scene. The game itself has no use for them.
#pragma once

#include "engine/component.h"

// A note on an object.
struct ObjectComment : engine::Component {
  std::string _commnet;
  void fields(engine::FieldVisitor& f) override { f("_commnet", _commnet); }
};

// Tells the values of another component's fields.
struct PropertyDebug : engine::Component {
  engine::Ref<engine::Component> _target;
  void fields(engine::FieldVisitor& f) override { f("_target", _target); }

  // "name:value" for each field, as it is now. When the target is gone, what it last was.
  const std::vector<std::string>& lines();

 private:
  std::vector<std::string> lines_;
};
