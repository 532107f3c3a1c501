#include "engine/draw.h"
#include "engine/object.h"

namespace engine {

namespace {

constexpr std::string_view layerNames[] = {
    "Default",   "UI",        "UI_2",   "UI_3",      "UI_Clipping",   "DEPTH1",
    "DEPTH2",    "DEPTH3",    "DEPTH4", "DEPTH5",    "ALWAYSONTOP",   "ART_CAM_1",
    "ART_CAM_3", "ART_CAM_4", "Dice",   "MapTuning", "BASE_BUILDING", "CHAR_BUILDING_0",
    "CHAT",      "DEVELOPER"};

std::vector<Camera*>& running() {
  static std::vector<Camera*> cameras;
  return cameras;
}

const ComponentClass<Camera> registered{"Camera"};

}  // namespace

int layerByName(std::string_view name) {
  const auto found = std::find(std::begin(layerNames), std::end(layerNames), name);
  return found == std::end(layerNames) ? -1 : int(found - layerNames);
}

std::string_view layerName(int layer) {
  return layer >= 0 && layer < int(std::size(layerNames)) ? layerNames[layer] : std::string_view();
}

std::string layersToText(uint64_t layers) {
  if (layers == ~0ull) return "all";
  std::string text;
  for (int layer = 0; layer < int(std::size(layerNames)); ++layer)
    if (layers >> layer & 1) text.append(text.empty() ? "" : " ").append(layerNames[layer]);
  return text;
}

uint64_t layersFromText(std::string_view text) {
  if (text == "all") return ~0ull;
  uint64_t layers = 0;
  while (!text.empty()) {
    const std::string_view name = text.substr(0, text.find(' '));
    text.remove_prefix(std::min(text.size(), name.size() + 1));
    if (const int layer = layerByName(name); layer >= 0) layers |= 1ull << layer;
  }
  return layers;
}

void Camera::enlist(bool on) {
  if (on)
    running().push_back(this);
  else
    std::erase(running(), this);
}

std::vector<Ref<Camera>> Camera::all() {
  std::vector<Ref<Camera>> cameras(running().begin(), running().end());
  std::sort(cameras.begin(), cameras.end(), [](const auto& a, const auto& b) {
    return a->depth != b->depth ? a->depth < b->depth : a->object().treeIndex() < b->object().treeIndex();
  });
  constexpr ptrdiff_t most = 100;  // each draws everything anew
  if (std::ssize(cameras) > most) cameras.erase(cameras.begin(), cameras.end() - most);
  return cameras;
}

Ref<Camera> Camera::ofLayer(int layer) {
  Camera* best = nullptr;
  for (Camera* camera : running())
    if (layer >= 0 && camera->layers >> layer & 1 && (best == nullptr || camera->depth > best->depth))
      best = camera;
  return best;
}

void Camera::fields(FieldVisitor& f) {
  f("orthographic", orthographic);
  f("size", size);
  f("fieldOfView", fieldOfView);
  f("depth", depth);
  std::string names = layersToText(layers);
  f("layers", names);
  layers = layersFromText(names);
  Vec2 corner{viewport.x, viewport.y}, extent{viewport.width, viewport.height};
  f("viewportCorner", corner);
  f("viewportSize", extent);
  viewport = {corner.x, corner.y, extent.x, extent.y};
  f("clears", clears);
  f("background", background);
  f.shared("target", target);
}

Vec2 Camera::targetSize() const {
  return target ? Vec2{float(target->width()), float(target->height())}
                : Vec2{float(Screen::width()), float(Screen::height())};
}

// Half the size of what the camera sees at that distance, in world units.
Vec2 Camera::halfView(float distance) const {
  const Vec2 pixels = targetSize() * Vec2{viewport.width, viewport.height};
  const float aspect = pixels.y == 0 ? 1 : pixels.x / pixels.y;
  const float half = orthographic ? size : std::tan(fieldOfView / 2 * radiansPerDegree) * distance;
  return {half * aspect, half};
}

Vec3 Camera::worldToViewport(Vec3 world) const {
  const Vec3 seen = object().worldRotation().inverse() * (world - object().worldPosition());
  const Vec2 half = halfView(seen.z);
  if (half.x == 0 || half.y == 0) return {0.5f, 0.5f, seen.z};
  return {seen.x / half.x / 2 + 0.5f, seen.y / half.y / 2 + 0.5f, seen.z};
}

Vec3 Camera::viewportToWorld(Vec3 place) const {
  const Vec2 half = halfView(place.z);
  const Vec3 seen{(place.x - 0.5f) * 2 * half.x, (place.y - 0.5f) * 2 * half.y, place.z};
  return object().worldRotation() * seen + object().worldPosition();
}

Vec3 Camera::worldToScreen(Vec3 world) const {
  const Vec3 place = worldToViewport(world);
  const Vec2 pixels = targetSize();
  return {(viewport.x + place.x * viewport.width) * pixels.x,
          (viewport.y + place.y * viewport.height) * pixels.y, place.z};
}

Vec3 Camera::screenToWorld(Vec3 screen) const {
  const Vec2 pixels = targetSize();
  const auto part = [](float at, float whole, float from, float extent) {
    return whole == 0 || extent == 0 ? 0 : (at / whole - from) / extent;
  };
  return viewportToWorld({part(screen.x, pixels.x, viewport.x, viewport.width),
                          part(screen.y, pixels.y, viewport.y, viewport.height), screen.z});
}

Ray Camera::ray(Vec2 screen) const {
  const Vec3 near = screenToWorld({screen.x, screen.y, 0}), far = screenToWorld({screen.x, screen.y, 1});
  return {near, (far - near).direction()};
}

}  // namespace engine
