/*
 * Calculates with rotations, kept as unit quaternions, and with matrices of three axes and an
 * origin. In a product the right-hand factor acts first, for both kinds, so exchanging the factors
 * changes the result. Euler angles are in degrees and are put together and taken apart in the same
 * order.
 */
#include "engine/math.h"

#include <algorithm>
#include <limits>

namespace engine {

bool approximately(float a, float b) {
  // The tolerance grows with the numbers, about 0.001 near 1000. The tiny lower bound is there for
  // zero: 0 < 0 would be false.
  return std::abs(b - a) <
         std::max(1e-6f * std::max(std::abs(a), std::abs(b)), std::numeric_limits<float>::denorm_min() * 8);
}

Rotation operator*(Rotation a, Rotation b) {
  return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
          a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(Rotation r, Vec3 v) {
  const Vec3 axis{r.x, r.y, r.z};
  // Gives the same as multiplying by the rotation and its conjugate, with less work, but holds for
  // unit length alone.
  const Vec3 twice = cross(axis, v) * 2;
  return v + twice * r.w + cross(axis, twice);
}

Rotation Rotation::axis(Vec3 axis, float degrees) {
  // A quaternion holds half the angle: 90 degrees about z gives z and w of about 0.707.
  const float half = degrees * radiansPerDegree / 2;
  const Vec3 unit = axis.direction() * std::sin(half);
  return {unit.x, unit.y, unit.z, std::cos(half)};
}

Rotation Rotation::euler(Vec3 degrees) {
  // Turns about z first, then x, then y.
  return axis({0, 1, 0}, degrees.y) * axis({1, 0, 0}, degrees.x) * axis({0, 0, 1}, degrees.z);
}

Vec3 Rotation::euler() const {
  const auto positive = [](float angle) {
    angle /= radiansPerDegree;
    // -90 becomes 270, but a rounding error just below zero becomes 0 and not almost 360.
    return angle < -1e-4f ? angle + 360 : std::max(angle, 0.f);
  };
  // Rounding can lead slightly past 1, where asin has no result.
  const float sinX = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
  if (std::abs(sinX) > 0.99999f)  // looking straight up or down: only y and z together are known
    return {positive(std::asin(sinX)), positive(2 * std::atan2(y, w)), 0};
  return {positive(std::asin(sinX)), positive(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
          positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

Rotation slerp(Rotation a, Rotation b, float t) {
  float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  if (cosine < 0) {
    // The negated quaternion is the same rotation, and this one lies on the shorter way.
    b = {-b.x, -b.y, -b.z, -b.w};
    cosine = -cosine;
  }
  float fromA = 1 - t, fromB = t;
  // For nearly equal rotations the sine of the angle comes close to zero, so plain weights replace
  // the division; the scaling to unit length below makes up for them.
  if (cosine < 0.9995f) {
    const float angle = std::acos(cosine);
    fromA = std::sin(fromA * angle) / std::sin(angle);
    fromB = std::sin(fromB * angle) / std::sin(angle);
  }
  Rotation r{a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB,
             a.w * fromA + b.w * fromB};
  const float length = std::sqrt(r.x * r.x + r.y * r.y + r.z * r.z + r.w * r.w);
  return {r.x / length, r.y / length, r.z / length, r.w / length};
}

Matrix Matrix::pose(Vec3 position, Rotation rotation, Vec3 scale) {
  return {rotation * Vec3(scale.x, 0, 0), rotation * Vec3(0, scale.y, 0), rotation * Vec3(0, 0, scale.z),
          position};
}

Matrix operator*(const Matrix& outer, const Matrix& inner) {
  return {outer.direction(inner.right), outer.direction(inner.up), outer.direction(inner.forward),
          outer.point(inner.origin)};
}

Matrix Matrix::inverse() const {
  // Rows of the inverse are the cross products of the axes over the volume they span.
  const float volume = dot(right, cross(up, forward));
  // A matrix with an axis scaled to 0 has no inverse; it gets all zeros here and no infinite
  // numbers.
  const float scale = std::abs(volume) < 1e-30f ? 0 : 1 / volume;
  const Vec3 a = cross(up, forward) * scale, b = cross(forward, right) * scale, c = cross(right, up) * scale;
  Matrix result{{a.x, b.x, c.x}, {a.y, b.y, c.y}, {a.z, b.z, c.z}, {}};
  // The inverse has to bring the old origin back to zero, so its own is the turned and scaled
  // origin, negated.
  result.origin = -result.direction(origin);
  return result;
}

}  // namespace engine
