// Vectors, colours, rotations and transforms. Single precision; degrees at the interface; y points up.
#pragma once

#include <cmath>
#include <cstdint>

namespace engine {

constexpr float radiansPerDegree = 3.14159265f / 180;

struct Vec2 {
  float x = 0, y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float f) { return {a.x * f, a.y * f}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  friend bool operator==(Vec2, Vec2) = default;
  float length() const { return std::hypot(x, y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  explicit operator Vec2() const { return {x, y}; }

  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
  friend Vec3 operator*(Vec3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
  friend Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  Vec3& operator+=(Vec3 b) { return *this = *this + b; }
  Vec3& operator-=(Vec3 b) { return *this = *this - b; }
  friend bool operator==(Vec3, Vec3) = default;
  float length() const { return std::sqrt(x * x + y * y + z * z); }
  // A vector of length 1e-5 or less has no direction: the result is zero.
  Vec3 direction() const { return length() <= 1e-5f ? Vec3() : *this * (1 / length()); }
};

inline float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline float clamp01(float v) { return v < 0 ? 0 : v > 1 ? 1 : v; }

// Equal but for rounding.
bool approximately(float a, float b);

struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  friend Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
  friend bool operator==(Color, Color) = default;
  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
  // 0xRRGGBBAA
  static Color hex(uint32_t rgba) {
    return {(rgba >> 24) / 255.f, (rgba >> 16 & 255) / 255.f, (rgba >> 8 & 255) / 255.f,
            (rgba & 255) / 255.f};
  }
};
inline Color lerp(Color a, Color b, float t) {
  return {lerp(a.r, b.r, t), lerp(a.g, b.g, t), lerp(a.b, b.b, t), lerp(a.a, b.a, t)};
}

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  friend bool operator==(Rect, Rect) = default;
  float right() const { return x + width; }
  float top() const { return y + height; }
  Vec2 center() const { return {x + width / 2, y + height / 2}; }
  bool contains(Vec2 p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
};

struct Rotation {
  float x = 0, y = 0, z = 0, w = 1;

  // Degrees, turned about z first, then x, then y.
  static Rotation euler(Vec3 degrees);
  static Rotation axis(Vec3 axis, float degrees);
  Vec3 euler() const;
  Rotation inverse() const { return {-x, -y, -z, w}; }
  friend Rotation operator*(Rotation a, Rotation b);
  friend Vec3 operator*(Rotation r, Vec3 v);
  friend bool operator==(Rotation, Rotation) = default;
};
// The shortest way, at an even speed.
Rotation slerp(Rotation a, Rotation b, float t);

// Position, rotation and scale of a whole chain of parents, as three axes and an origin.
struct Matrix {
  Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin;

  static Matrix pose(Vec3 position, Rotation rotation, Vec3 scale);
  Vec3 point(Vec3 p) const { return direction(p) + origin; }
  Vec3 direction(Vec3 v) const { return right * v.x + up * v.y + forward * v.z; }
  friend Matrix operator*(const Matrix& outer, const Matrix& inner);
  // A flattened transform has no inverse: the result takes every point to 0.
  Matrix inverse() const;
};

}  // namespace engine
