/*
 * Keeps lists of the colliders that are switched on and answers questions about points and rays by
 * going through them. Flat colliders of both shapes share one list and are tested as polygons in
 * world space, while solid boxes have a list of their own and are tested in the box's space.
 * Layers are sorted out first, then the shape is asked, and the hits come back in order.
 */
#include "engine/physics.h"

#include "engine/object.h"

namespace engine {

namespace {

template <class T>
std::vector<T*>& running() {
  // One list for each type. It holds plain pointers, so a collider has to be taken off before it
  // is destroyed.
  static std::vector<T*> all;
  return all;
}

template <class T>
void enlistAmong(T* one, bool on) {
  if (on)
    running<T>().push_back(one);
  else
    std::erase(running<T>(), one);
}

bool onLayers(const Component& component, uint64_t layers) {
  // Bit n stands for layer n: a mask of 1 << 5 lets only layer 5 through.
  return (layers >> component.object().layer() & 1) != 0;
}

// Each edge that a line from the point to the right crosses changes the side.
bool insidePolygon(std::span<const Vec3> corners, Vec2 p) {
  bool inside = false;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vec3 a = corners[i], b = corners[i == 0 ? corners.size() - 1 : i - 1];
    // The first test leaves out level edges, so the division is never by zero, and counts a corner
    // at the point's own height for one side only. In a unit square the point (0.5, 0.5) has just
    // the right edge beyond it: one change, inside.
    if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
  }
  return inside;
}

const ComponentClass<BoxCollider2D> box2D{"BoxCollider2D"};
const ComponentClass<PolygonCollider2D> polygon{"PolygonCollider2D"};
const ComponentClass<BoxCollider> box{"BoxCollider"};

}  // namespace

void Collider2D::enlist(bool on) { enlistAmong(this, on); }
void BoxCollider::enlist(bool on) { enlistAmong(this, on); }

void BoxCollider2D::fields(FieldVisitor& f) {
  f("center", center);
  f("size", size);
}
void PolygonCollider2D::fields(FieldVisitor& f) { f("points", points); }
void BoxCollider::fields(FieldVisitor& f) {
  f("center", center);
  f("size", size);
}

bool BoxCollider2D::contains(Vec2 world) const {
  const Matrix& place = object().toWorld();
  const Vec2 low = center - size * 0.5f, high = center + size * 0.5f;
  // All four corners are transformed, since a turned box no longer lies along the axes.
  const Vec3 corners[] = {place.point({low.x, low.y}), place.point({high.x, low.y}),
                          place.point({high.x, high.y}), place.point({low.x, high.y})};
  return insidePolygon(corners, world);
}

bool PolygonCollider2D::contains(Vec2 world) const {
  std::vector<Vec3> corners;
  for (const Vec2 point : points) corners.push_back(object().toWorld().point(point));
  return insidePolygon(corners, world);
}

std::vector<Ref<Collider2D>> collidersAt(Vec2 world, uint64_t layers) {
  std::vector<Ref<Collider2D>> found;
  for (Collider2D* collider : running<Collider2D>())
    if (onLayers(*collider, layers) && collider->contains(world)) found.emplace_back(collider);
  // The smaller z is nearer. At the same z the object later in the tree comes first.
  std::sort(found.begin(), found.end(), [](const auto& a, const auto& b) {
    const float zA = a->object().worldPosition().z, zB = b->object().worldPosition().z;
    return zA != zB ? zA < zB : a->object().treeIndex() > b->object().treeIndex();
  });
  return found;
}

bool Box::contains(Vec3 point) const {
  return low.x <= point.x && point.x <= high.x && low.y <= point.y && point.y <= high.y && low.z <= point.z &&
         point.z <= high.z;
}

std::optional<float> BoxCollider::hit(const Ray& ray) const {
  // In the box's own space the distance along the ray stays the same, for its direction is scaled as well.
  const Matrix own = object().toWorld().inverse();
  const Vec3 from = own.point(ray.origin) - center, way = own.direction(ray.direction), half = size * 0.5f;
  // Starting at 0 makes a ray from within the box hit at once, and leaves out a box behind the
  // origin, whose `leave` is negative.
  float enter = 0, leave = std::numeric_limits<float>::infinity();
  for (float Vec3::* axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
    const float reach = std::abs(half.*axis);
    // Along this axis the ray doesn't move: it is between the two faces all the way or misses.
    if (std::abs(way.*axis) < 1e-12f) {
      if (std::abs(from.*axis) > reach) return {};
      continue;
    }
    // From -10 towards a box that reaches 0.5 to each side, the faces are met at 9.5 and 10.5. The
    // ray is inside while it is between the faces of all axes.
    const float one = (-reach - from.*axis) / way.*axis, other = (reach - from.*axis) / way.*axis;
    enter = std::max(enter, std::min(one, other));
    leave = std::min(leave, std::max(one, other));
  }
  // `leave` is still infinite when no axis had any movement, as with a ray without direction.
  if (enter > leave || leave == std::numeric_limits<float>::infinity()) return {};
  return enter;
}

size_t castRay(const Ray& ray, std::span<RayHit> hits, uint64_t layers) {
  size_t count = 0;
  for (BoxCollider* collider : running<BoxCollider>()) {
    if (!onLayers(*collider, layers)) continue;
    const std::optional<float> distance = collider->hit(ray);
    if (!distance) continue;
    size_t place = count;
    while (place > 0 && hits[place - 1].distance > *distance) --place;
    // Farther than all in a full buffer, or the buffer has no room at all.
    if (place == hits.size()) continue;
    if (count < hits.size()) ++count;
    // Makes a gap and, when the buffer is full, drops the farthest: 4 put into 3, 5, 9 gives 3, 4,
    // 5.
    std::move_backward(hits.begin() + place, hits.begin() + count - 1, hits.begin() + count);
    hits[place] = {collider, ray.origin + ray.direction * *distance, *distance};
  }
  return count;
}

RayHit castRay(const Ray& ray, uint64_t layers) {
  RayHit nearest;
  castRay(ray, {&nearest, 1}, layers);
  return nearest;
}

}  // namespace engine
