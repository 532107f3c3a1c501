#include "widgets/measure.h"

#include "widgets/panel.h"
#include "widgets/root.h"

namespace widget {

using engine::Camera;
using engine::Matrix;
using engine::Object;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

void Bounds::add(Vec3 point) {
  if (empty) min = max = point;
  empty = false;
  min = {std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
  max = {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
}

namespace {
void gather(const Object& object, const Object& top, const Matrix* toSpace, bool inactiveToo, Bounds& box) {
  const auto add = [&](Vec3 corner) { box.add(toSpace == nullptr ? corner : toSpace->point(corner)); };
  for (const auto& component : object.components()) {
    if (const Panel* panel = engine::componentAs<Panel>(*component);
        panel != nullptr && panel->clipping() != Clipping::none && &object != &top) {
      // A list within: what it hides takes no room.
      const engine::Rect seen = panel->clipRect();
      for (const Vec2 corner : {Vec2{seen.x, seen.y}, Vec2{seen.right(), seen.y}, Vec2{seen.x, seen.top()},
                                Vec2{seen.right(), seen.top()}})
        add(object.toWorld().point(corner));
      return;
    }
    const Widget* widget = engine::componentAs<Widget>(*component);
    if (widget == nullptr || (!inactiveToo && !widget->isEnabled())) continue;
    for (const Vec3 corner : widget->worldCorners()) add(corner);
  }
  for (size_t i = 0; i < object.childCount(); ++i)
    if (const Object& child = object.child(i); inactiveToo || child.active())
      gather(child, top, toSpace, inactiveToo, box);
}
}  // namespace

Bounds bounds(const Object& object, const Object* space, bool inactiveToo) {
  const Matrix toSpace = (space == nullptr ? object : *space).toWorld().inverse();
  Bounds box;
  gather(object, object, &toSpace, inactiveToo, box);
  return box;
}

Bounds worldBounds(const Object& object, bool inactiveToo) {
  Bounds box;
  gather(object, object, nullptr, inactiveToo, box);
  return box;
}

Vec3 seenFrom(Vec3 world, const Object& from, const Object& to) {
  const Ref<Camera> here = Camera::ofLayer(from.layer()), there = Camera::ofLayer(to.layer());
  if (!here || !there) return world;
  const Vec3 place = there->viewportToWorld(here->worldToViewport(world));
  return {place.x, place.y, to.worldPosition().z};
}

Vec2 uiPosition(Vec3 world, const Object& from) {
  const Ref<Camera> camera = Camera::ofLayer(from.layer());
  const Ref<Root> root = Root::of(from);
  if (!camera || !root) return {};
  return Vec2(camera->worldToViewport(world)) * root->size();
}

}  // namespace widget
