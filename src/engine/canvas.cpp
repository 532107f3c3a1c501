#include "engine/frame_list.h"
#include "engine/log.h"
#include "engine/object.h"
#include "engine/texture_parts.h"

namespace engine {

namespace {

// Everything that can be drawn and runs, kept in drawing order from frame to frame.
struct Entry {
  Drawable* drawable;
  DrawOrder order;
  uint32_t place;  // the object's place in the tree

  bool operator<(const Entry& other) const {
    if (order.queue != other.order.queue) return order.queue < other.order.queue;
    if (order.z != other.order.z) return order.z > other.order.z;
    if (order.depth != other.order.depth) return order.depth < other.order.depth;
    return place < other.place;
  }
};
std::vector<Entry>& entries() {
  static std::vector<Entry> all;
  return all;
}

uint32_t packed(Color color, bool additive) {
  const float alpha = clamp01(color.a) * 255;
  const auto part = [&](float value) { return uint32_t(clamp01(value) * alpha + 0.5f); };
  return part(color.r) | part(color.g) << 8 | part(color.b) << 16 |
         (additive ? 0 : uint32_t(alpha + 0.5f) << 24);
}

// Turns what one camera sees into pixels, and keeps adjacent triangles of a kind together.
class Recorder final : public Canvas {
 public:
  Recorder(FrameList& frame, const Camera& camera) : frame_(frame), camera_(camera) {
    const float width = camera.target ? camera.target->width() : Screen::width();
    height_ = camera.target ? camera.target->height() : Screen::height();
    const Rect view = camera.viewport;
    const auto pixel = [](float part, float whole) { return int(std::lround(clamp01(part) * whole)); };
    clips_.push_back({pixel(view.x, width), pixel(1 - view.top(), height_), pixel(view.right(), width),
                      pixel(1 - view.y, height_)});
    eye_ = camera.object().worldPosition();
    ahead_ = camera.object().worldRotation() * Vec3(0, 0, 1);
    if (camera.orthographic) {  // then the way to the pixels is one matrix
      origin_ = project({0, 0, 0});
      right_ = project({1, 0, 0}) - origin_;
      up_ = project({0, 1, 0}) - origin_;
      forward_ = project({0, 0, 1}) - origin_;
    }
  }

  const Camera& camera() const override { return camera_; }

  void fill(Color color) {
    const PixelRect& area = clips_.back();
    const uint32_t value = packed(color, false);
    const float left = area.left, top = area.top, right = area.right, bottom = area.bottom;
    Batch& batch = open(nullptr, frame_.vertices.size());
    for (const auto& [x, y] : {std::pair(left, top), {right, top}, {right, bottom}, {left, bottom}})
      frame_.vertices.push_back({x, y, value, 0, 0});
    for (const int index : {0, 1, 2, 0, 2, 3}) frame_.indices.push_back(index);
    batch.vertexCount = 4;
    batch.indexCount = 6;
  }

  void triangles(const Paint& paint, std::span<const Vertex> vertices,
                 std::span<const int> indices) override {
    const PixelRect& clip = clips_.back();
    if (clip.empty() || vertices.empty() || indices.empty()) return;
    if (!camera_.orthographic && !equallyFar(vertices)) {
      Shape parts;
      for (size_t i = 0; i + 2 < indices.size(); i += 3)
        split(parts, vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]], 4);
      if (!parts.indices.empty()) add(paint, parts.vertices, parts.indices);
      return;
    }
    add(paint, vertices, indices);
  }

  void pushClip(Rect world) override {
    const float z = camera_.object().worldPosition().z + 1;
    const Vec3 a = project({world.x, world.y, z}), b = project({world.right(), world.top(), z});
    const auto pixel = [](float at) { return int(std::lround(std::clamp(at, -1e6f, 1e6f))); };
    clips_.push_back(clips_.back() & PixelRect{pixel(std::min(a.x, b.x)), pixel(std::min(a.y, b.y)),
                                               pixel(std::max(a.x, b.x)), pixel(std::max(a.y, b.y))});
  }
  void popClip() override {
    if (clips_.size() > 1) clips_.pop_back();
  }
  void popAllClips() { clips_.resize(1); }

 private:
  // Right and bottom are kept negative, so that the processor takes the minimum of all four at once.
  struct Bounds {
    float left = 1e9f, top = 1e9f, minusRight = 1e9f, minusBottom = 1e9f;
    bool meets(const PixelRect& clip) const {
      return left < clip.right && top < clip.bottom && -minusRight > clip.left && -minusBottom > clip.top;
    }
  };
  static Bounds toPixels(std::span<const Vertex> vertices, PixelVertex* to, bool additive, auto place) {
    Bounds bounds;
    Color lastColor{-1, 0, 0, 0};
    uint32_t lastPacked = 0;
    for (const Vertex& vertex : vertices) {
      const Vec2 at = place(vertex.position);
      if (std::memcmp(&vertex.color, &lastColor, sizeof lastColor) != 0) {
        lastColor = vertex.color;
        lastPacked = packed(lastColor, additive);
      }
      *to++ = {at.x, at.y, lastPacked, clamp01(vertex.uv.x), clamp01(vertex.uv.y)};
      bounds = {std::min(bounds.left, at.x), std::min(bounds.top, at.y), std::min(bounds.minusRight, -at.x),
                std::min(bounds.minusBottom, -at.y)};
    }
    return bounds;
  }

  // Adds triangles whose textures can lie on the screen without regard to depth.
  void add(const Paint& paint, std::span<const Vertex> vertices, std::span<const int> indices) {
    bool isMissing = false;  // tested after the loop, so that the processor compares several indices at once
    for (const int index : indices) isMissing |= uint32_t(index) >= uint32_t(vertices.size());
    if (isMissing) throw std::out_of_range("triangle names a vertex that is missing");

    const size_t first = frame_.vertices.size();
    frame_.vertices.resize(first + vertices.size());
    const bool additive = paint.blend == Blend::additive;
    const Bounds bounds = camera_.orthographic
                              ? toPixels(vertices, &frame_.vertices[first], additive,
                                         [right = Vec2(right_), up = Vec2(up_), forward = Vec2(forward_),
                                          origin = Vec2(origin_)](Vec3 p) {
                                           return right * p.x + up * p.y + forward * p.z + origin;
                                         })
                              : toPixels(vertices, &frame_.vertices[first], additive,
                                         [this](Vec3 p) { return Vec2(project(p)); });
    if (!bounds.meets(clips_.back())) {
      frame_.vertices.resize(first);
      return;
    }
    const TexturePtr texture = withLook(paint.texture, paint.look);
    Batch& batch = open(texture, first);
    const int shift = int(first - batch.firstVertex);
    const size_t firstIndex = frame_.indices.size();
    frame_.indices.resize(firstIndex + indices.size());
    std::ranges::transform(indices, &frame_.indices[firstIndex],
                           [shift](int index) { return index + shift; });
    batch.vertexCount += vertices.size();
    batch.indexCount += indices.size();
  }

  static constexpr float nearest = 0.01f;  // what is nearer to a perspective camera is not drawn

  float distance(const Vertex& vertex) const { return dot(vertex.position - eye_, ahead_); }

  // Whether all vertices are about equally far away, and before the camera. Then nothing needs splitting.
  bool equallyFar(std::span<const Vertex> vertices) const {
    float near = 1e9f, far = 0;
    for (const Vertex& vertex : vertices) {
      near = std::min(near, distance(vertex));
      far = std::max(far, distance(vertex));
    }
    return near > nearest && far < near * 1.02f;
  }

  // Textures lie on the screen without regard to depth, which shows on large triangles that lead away.
  void split(Shape& parts, const Vertex& a, const Vertex& b, const Vertex& c, int times) const {
    const Vertex corners[] = {a, b, c};
    if (times == 0 || equallyFar(corners)) {
      if (std::min({distance(a), distance(b), distance(c)}) < nearest) return;
      for (const Vertex& corner : corners) {
        parts.indices.push_back(int(parts.vertices.size()));
        parts.vertices.push_back(corner);
      }
      return;
    }
    const auto between = [](const Vertex& one, const Vertex& other) {
      return Vertex{lerp(one.position, other.position, 0.5f), lerp(one.uv, other.uv, 0.5f),
                    lerp(one.color, other.color, 0.5f)};
    };
    const Vertex ab = between(a, b), bc = between(b, c), ca = between(c, a);
    split(parts, a, ab, ca, times - 1);
    split(parts, ab, b, bc, times - 1);
    split(parts, ca, bc, c, times - 1);
    split(parts, ab, bc, ca, times - 1);
  }

  Vec3 project(Vec3 world) const {
    const Vec3 screen = camera_.worldToScreen(world);
    return {screen.x, height_ - screen.y, screen.z};
  }

  Batch& open(const TexturePtr& texture, size_t firstVertex) {
    const uint64_t version = texture ? texture->parts().written : 0;
    Pass& pass = frame_.passes.back();
    if (pass.batchCount > 0) {
      Batch& last = frame_.batches.back();
      if (last.texture == texture && last.clip == clips_.back() && last.version == version) return last;
    }
    ++pass.batchCount;
    return frame_.batches.emplace_back(
        Batch{texture, version, clips_.back(), firstVertex, 0, frame_.indices.size(), 0});
  }

  FrameList& frame_;
  const Camera& camera_;
  std::vector<PixelRect> clips_;
  float height_;
  Vec3 eye_, ahead_;
  Vec3 origin_, right_, up_, forward_;
};

}  // namespace

void Shape::quad(const Matrix& toWorld, Rect place, Rect uv, Color color) {
  const int first = int(vertices.size());
  const Vec3 corner = toWorld.point({place.x, place.top(), 0});
  const Vec3 along = toWorld.right * place.width, down = toWorld.up * -place.height;
  vertices.push_back({corner, {uv.x, uv.y}, color});
  vertices.push_back({corner + along, {uv.right(), uv.y}, color});
  vertices.push_back({corner + along + down, {uv.right(), uv.top()}, color});
  vertices.push_back({corner + down, {uv.x, uv.top()}, color});
  for (const int index : {0, 1, 2, 0, 2, 3}) indices.push_back(first + index);
}

void Drawable::enlist(bool on) {
  auto& all = entries();
  if (on) {
    slot_ = all.size();
    all.push_back({this, {}, 0});
  } else if (slot_ < all.size() && all[slot_].drawable == this) {
    all[slot_].drawable = nullptr;
  }
}

void Drawable::sortAll() {
  auto& all = entries();
  std::erase_if(all, [](const Entry& entry) { return entry.drawable == nullptr; });
  bool sorted = true;
  for (size_t i = 0; i < all.size(); ++i) {
    Entry& entry = all[i];
    entry.order = entry.drawable->order();
    entry.place = entry.drawable->object().treeIndex();
    sorted = sorted && (i == 0 || !(entry < all[i - 1]));
  }
  if (!sorted) std::sort(all.begin(), all.end());
  for (size_t i = 0; i < all.size(); ++i) all[i].drawable->slot_ = i;
}

void FrameList::clear() {
  vertices.clear();
  indices.clear();
  batches.clear();
  passes.clear();
}

namespace {
std::vector<std::function<void()>>& preparations() {
  static std::vector<std::function<void()>> all;
  return all;
}
}  // namespace

void beforeDrawing(std::function<void()> action) { preparations().push_back(std::move(action)); }

namespace {

Pass passOf(const Camera& camera, bool isFirst, size_t firstBatch) {
  const TexturePtr& target = camera.target;
  const int width = target ? target->width() : Screen::width();
  const int height = target ? target->height() : Screen::height();
  return {target, width, height, isFirst, firstBatch, 0};
}

// Draws those of the first `count` entries that the camera sees. One of them may destroy the camera.
void recordView(FrameList& frame, const Ref<Camera>& camera, size_t count) {
  Recorder recorder(frame, *camera);
  if (camera->clears) recorder.fill(camera->background);
  for (size_t i = 0; i < count && camera; ++i) {
    Drawable* drawable = entries()[i].drawable;
    if (drawable == nullptr || !(camera->layers >> drawable->object().layer() & 1)) continue;
    try {
      drawable->draw(recorder);
    } catch (...) {
      logCaught((drawable->type().name + ".draw").c_str());
    }
    recorder.popAllClips();
  }
}

}  // namespace

void recordFrame(FrameList& frame) {
  frame.clear();
  for (const auto& prepare : preparations()) guarded("before drawing", prepare);
  Drawable::sortAll();
  const size_t count = entries().size();  // what appears while drawing waits for the next frame
  std::vector<Texture*> targets;
  const auto cameras = Camera::all();
  // What is drawn into textures comes first, for the screen may show it.
  for (const bool toScreen : {false, true})
    for (const Ref<Camera>& camera : cameras) {
      if (!camera || (camera->target == nullptr) != toScreen) continue;
      const bool isFirst = std::ranges::find(targets, camera->target.get()) == targets.end();
      if (isFirst) targets.push_back(camera->target.get());
      frame.passes.push_back(passOf(*camera, isFirst, frame.batches.size()));
      recordView(frame, camera, count);
    }
}

}  // namespace engine
