// Ranges, angles and boxes. Angles are in degrees. New code takes std::clamp and engine/math.h.
#pragma once

#include "engine/object.h"
#include "engine/physics.h"

namespace MathEx {

using engine::Vec2;
using engine::Vec3;

// These two take the bounds first and the value last.
template <class T>
bool Between(const T& left, const T& right, const T& value) {
  return left < value && value < right;
}
template <class T>
bool BetweenEquals(const T& left, const T& right, const T& value) {
  return !(value < left) && !(right < value);
}
// Unlike std::clamp also for bounds in the wrong order.
template <class T>
T Clamp(const T& value, const T& min, const T& max) {
  return value < min ? min : max < value ? max : value;
}

// The smaller or larger value of each coordinate.
Vec3 GetMin(Vec3 lhs, Vec3 rhs);
Vec3 GetMax(Vec3 lhs, Vec3 rhs);

// The angle from `axis` to the direction from `start` to `end`, counter-clockwise, 0 to 360.
float Vec2Angle(Vec2 start, Vec2 end, Vec2 axis = {1, 0});
// The angle between two directions about the vertical axis, 0 to 360.
float Vec3Angle(Vec3 fwd, Vec3 targetDir);
// On which side of `fwd` the target lies: 1 or -1, and 0 for straight ahead or behind.
int AngleDir(Vec3 fwd, Vec3 targetDir, Vec3 up);

// A box that begins `attackDistance` in front of an object and `attackHeightStart` above it. The next two are
// its height and its length, not where it ends.
engine::Box CreateBounds(const engine::Object& tr, float attackDistance, float attackHeightStart,
                         float attackHeightEnd, float attackRange, float attackWidth);
// A box over the ground between two points. Without a height it has the sum of theirs, and without a width
// their distance.
engine::Box CreateBounds(Vec3 from, Vec3 to, float distanceFactor = 1, std::optional<float> height = {},
                         std::optional<float> width = {});

}  // namespace MathEx

namespace util {

// Maps x from the range A to B onto the range C to D, also beyond their ends.
template <std::floating_point T>
constexpr T Remap(T x, std::type_identity_t<T> A, std::type_identity_t<T> B, std::type_identity_t<T> C,
                  std::type_identity_t<T> D) {
  return (x - A) / (B - A) * (D - C) + C;
}

}  // namespace util
