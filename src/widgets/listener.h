// Lets code that is not a component of an object hear its events:
//
//   Listener::of(row).click.set([this](Object& row) { select(row); }, this);
#pragma once

#include <any>

#include "widgets/call_list.h"
#include "widgets/events.h"

namespace widget {

class Listener final : public Receiver {
 public:
  static Listener& of(engine::Object& object) { return object.getOrAdd<Listener>(); }

  Handlers<engine::Object&> click, dragStart, dragEnd;
  Handlers<engine::Object&, bool> press, select;
  Handlers<engine::Object&, engine::Vec2> drag;  // pixels
  Handlers<engine::Object&, float> scroll;       // steps of the wheel

  std::any parameter;  // whatever the handlers want to know of this object

  void onPress(bool down) override { press(object(), down); }
  void onClick() override { click(object()); }
  void onDragStart() override { dragStart(object()); }
  void onDrag(engine::Vec2 pixels) override { drag(object(), pixels); }
  void onDragEnd() override { dragEnd(object()); }
  void onScroll(float steps) override { scroll(object(), steps); }
  void onSelect(bool on) override { select(object(), on); }
  Turn turn() const override { return Turn::listener; }
};

// Calls what a template or code lists for the events of its object.
class Trigger final : public Receiver {
 public:
  CallList press, release, click;

  void onPress(bool down) override { (down ? press : release)(object()); }
  void onClick() override { click(object()); }
  void fields(engine::FieldVisitor& f) override;
};

}  // namespace widget
