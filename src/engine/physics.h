// Who stands under a point of the board or before a camera: colliders and questions about them.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/draw.h"

namespace engine {

// --- flat things, on the xy plane

class Collider2D : public Component {
 public:
  virtual bool contains(Vec2 world) const = 0;

 protected:
  void enlist(bool on) final;
};

class BoxCollider2D : public Collider2D {
 public:
  Vec2 center, size{1, 1};
  bool contains(Vec2 world) const override;
  void fields(FieldVisitor& f) override;
};

class PolygonCollider2D : public Collider2D {
 public:
  std::vector<Vec2> points;  // in order, in the object's own space; the last joins the first
  bool contains(Vec2 world) const override;
  void fields(FieldVisitor& f) override;
};

// All enabled ones there, the nearest to the viewer first.
std::vector<Ref<Collider2D>> collidersAt(Vec2 world, uint64_t layers = ~0ull);

// --- solid things

struct Box {
  Vec3 low, high;
  bool contains(Vec3 point) const;
};

class BoxCollider : public Component {
 public:
  Vec3 center, size{1, 1, 1};
  std::optional<float> hit(const Ray& ray) const;  // how far away
  void fields(FieldVisitor& f) override;

 protected:
  void enlist(bool on) final;
};

struct RayHit {
  Ref<BoxCollider> collider;
  Vec3 point;
  float distance = 0;
};

RayHit castRay(const Ray& ray, uint64_t layers = ~0ull);  // the nearest; without a collider when none is hit
// Writes the hits into the buffer, the nearest first, as many as there is room for. Returns how many.
size_t castRay(const Ray& ray, std::span<RayHit> hits, uint64_t layers = ~0ull);

}  // namespace engine
