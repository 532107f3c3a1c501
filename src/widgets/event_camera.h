// A camera whose picture can be touched. It stands on the camera's object.
#pragma once

#include "engine/draw.h"
#include "engine/object.h"

namespace widget {

class EventCamera : public engine::Component {
 public:
  // What can be touched through it: widgets, or things of the scene with colliders of their own.
  enum class Sees { widgets, flatThings, solidThings };
  Sees sees = Sees::widgets;

  static std::vector<engine::Ref<EventCamera>> all();  // by depth, the uppermost first

  void fields(engine::FieldVisitor& f) override;

 protected:
  void enlist(bool on) final;
};
constexpr const char* valueNames(EventCamera::Sees) { return "widgets flatThings solidThings"; }

// What lies uppermost under a point of the screen.
struct Hit {
  engine::Ref<engine::Object> object;
  bool onWidget = false;
};
Hit hitTest(engine::Vec2 pixels);

}  // namespace widget
