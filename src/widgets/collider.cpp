/*
 * Keeps the list of enlisted colliders and tests whether a point in world units falls on a box,
 * also when the box is turned or scaled.
 */
#include "widgets/collider.h"

#include "engine/object.h"

namespace widget {

namespace {
const engine::ComponentClass<Collider> registered{"Collider"};
std::vector<Collider*> colliders;
}  // namespace

const std::vector<Collider*>& Collider::all() { return colliders; }

void Collider::enlist(bool on) {
  if (on)
    colliders.push_back(this);
  else
    std::erase(colliders, this);
}

bool Collider::contains(engine::Vec2 world) const {
  const engine::Matrix& pose = object().toWorld();
  // Where the line of sight through the point meets the box's middle plane.
  const engine::Vec3 middle = pose.point(center), normal = cross(pose.right, pose.up);
  engine::Vec3 hit(world, middle.z);
  // A box seen edge-on has no single meeting point, so the middle's depth stays instead of a
  // division by almost zero.
  if (std::abs(normal.z) > 1e-12f) {
    const engine::Vec3 way = middle - hit;
    hit.z += dot(way, normal) / normal.z;
  }
  const engine::Vec3 across = hit - middle;
  const float right = dot(pose.right, pose.right), up = dot(pose.up, pose.up);
  if (right == 0 || up == 0) return false;
  // Dividing by the squared axis gives the box's own units: at a scale of 2, a point 100 away
  // counts as 50.
  return std::abs(dot(across, pose.right) / right) <= size.x / 2 &&
         std::abs(dot(across, pose.up) / up) <= size.y / 2;
}

void Collider::fields(engine::FieldVisitor& f) {
  f("center", center);
  f("size", size);
}

}  // namespace widget
