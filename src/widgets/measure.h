// Where widgets stand: boxes around them, and the way from one camera's picture to another's.
#pragma once

#include "engine/object.h"
#include "widgets/widget.h"

namespace widget {

struct Bounds {
  engine::Vec3 min, max;
  bool empty = true;

  engine::Vec3 center() const { return (min + max) * 0.5f; }
  engine::Vec3 size() const { return max - min; }
  engine::Vec3 extents() const { return size() * 0.5f; }  // half the size
  void add(engine::Vec3 point);
};

// Around every widget at and below `object`, drawn or not, in the space of `space` (none: its own). A list
// below it counts only with the part that shows its rows. What is switched off below it counts only with
// `inactiveToo`; whether the object itself is shown does not matter.
Bounds bounds(const engine::Object& object, const engine::Object* space = nullptr, bool inactiveToo = false);
Bounds worldBounds(const engine::Object& object, bool inactiveToo = false);

// The point that the camera of `to` sees at the spot of the screen where the camera of `from` sees `world`.
// Its z is that of `to`.
engine::Vec3 seenFrom(engine::Vec3 world, const engine::Object& from, const engine::Object& to);
// The place on the screen in UI units, from the lower left corner.
engine::Vec2 uiPosition(engine::Vec3 world, const engine::Object& from);

}  // namespace widget
