// A box that takes touches, in its object's own space. The events reach one on a widget through the widget's
// place in the drawing order.
#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/math.h"

namespace widget {

class Collider : public engine::Component {
 public:
  engine::Vec3 center, size{1, 1, 1};

  // A ray along the view direction hits it there, in world units.
  bool contains(engine::Vec2 world) const;

  static const std::vector<Collider*>& all();  // enabled ones on active objects

  void fields(engine::FieldVisitor& f) override;

 protected:
  void enlist(bool on) final;
};

}  // namespace widget
