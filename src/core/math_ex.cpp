#include "core/math_ex.h"

namespace MathEx {

namespace {

constexpr Vec3 worldUp{0, 1, 0};

float angleBetween(Vec3 a, Vec3 b) {
  const float lengths = std::sqrt(dot(a, a) * dot(b, b));
  if (lengths < 1e-15f) return 0;
  return std::acos(std::clamp(dot(a, b) / lengths, -1.f, 1.f)) / engine::radiansPerDegree;
}

engine::Box boxAround(Vec3 center, Vec3 size) { return {center - size * 0.5f, center + size * 0.5f}; }

}  // namespace

Vec3 GetMin(Vec3 lhs, Vec3 rhs) {
  return {std::min(lhs.x, rhs.x), std::min(lhs.y, rhs.y), std::min(lhs.z, rhs.z)};
}
Vec3 GetMax(Vec3 lhs, Vec3 rhs) {
  return {std::max(lhs.x, rhs.x), std::max(lhs.y, rhs.y), std::max(lhs.z, rhs.z)};
}

float Vec2Angle(Vec2 start, Vec2 end, Vec2 axis) {
  const Vec2 way = end - start;
  const float angle = angleBetween(way, axis);
  return way.x * axis.y - way.y * axis.x > 0 ? 360 - angle : angle;
}

float Vec3Angle(Vec3 fwd, Vec3 targetDir) {
  const float angle = angleBetween(fwd, targetDir);
  if (AngleDir(fwd, targetDir, worldUp) >= 0) return angle;
  return angle < 0.0001f ? -angle : 360 - angle;
}

int AngleDir(Vec3 fwd, Vec3 targetDir, Vec3 up) {
  const float side = dot(cross(fwd, targetDir), up);
  return (side > 0) - (side < 0);
}

engine::Box CreateBounds(const engine::Object& tr, float attackDistance, float attackHeightStart,
                         float attackHeightEnd, float attackRange, float attackWidth) {
  const engine::Rotation turned = tr.worldRotation();
  const Vec3 center = tr.worldPosition() + turned * Vec3(0, 0, 1) * (attackDistance + attackRange / 2) +
                      turned * worldUp * (attackHeightStart + attackHeightEnd / 2);
  return boxAround(center, {attackRange, attackHeightEnd, attackWidth});
}

engine::Box CreateBounds(Vec3 from, Vec3 to, float distanceFactor, std::optional<float> height,
                         std::optional<float> width) {
  const Vec3 way{to.x - from.x, 0, to.z - from.z};
  const float distance = way.length(), rise = std::abs(from.y) + std::abs(to.y);
  const Vec3 middle = Vec3(from.x, rise / 2, from.z) + way.direction() * (distance / 2);
  return boxAround(middle, {distance * distanceFactor, height.value_or(rise), width.value_or(distance)});
}

}  // namespace MathEx
