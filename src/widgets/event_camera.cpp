#include "widgets/event_camera.h"

#include "engine/physics.h"
#include "widgets/button.h"
#include "widgets/collider.h"
#include "widgets/events.h"
#include "widgets/panel.h"

namespace widget {

using namespace engine;

namespace {

const ComponentClass<EventCamera> registered{"EventCamera"};
std::vector<EventCamera*> cameras;  // enabled ones

bool sees(const Camera& camera, const Object& object) { return (camera.layers >> object.layer() & 1) != 0; }

Ref<Object> widgetUnder(const Camera& camera, Vec2 pixels) {
  const Vec3 world = camera.screenToWorld(pixels);
  Ref<Object> uppermost;
  uint64_t best = 0;
  for (Collider* collider : Collider::all()) {
    Object& object = collider->object();
    if (!sees(camera, object) || !collider->contains(Vec2(world))) continue;
    const Ref<Widget> widget = object.get<Widget>();
    if (!widget || !widget->visible() || widget->drawRank() <= best) continue;
    if (const Ref<Panel> panel = widget->panel(); panel && !panel->sees(world)) continue;
    if (const Ref<Button> button = object.get<Button>(); button && !button->isEnabled()) continue;
    best = widget->drawRank();
    uppermost = object;
  }
  return uppermost;
}

Ref<Object> thingUnder(const EventCamera& eventCamera, const Camera& camera, Vec2 pixels) {
  if (eventCamera.sees == EventCamera::Sees::solidThings) {
    const RayHit hit = castRay(camera.ray(pixels), camera.layers);
    return hit.collider ? Ref<Object>(hit.collider->object()) : Ref<Object>();
  }
  const auto all = collidersAt(Vec2(camera.screenToWorld(pixels)), camera.layers);
  return all.empty() ? Ref<Object>() : Ref<Object>(all.front()->object());
}

}  // namespace

void EventCamera::fields(FieldVisitor& f) { f("sees", sees); }

void EventCamera::enlist(bool on) {
  if (on)
    cameras.push_back(this);
  else
    std::erase(cameras, this);
  Events::get();  // from the first camera on, touches are followed
}

std::vector<Ref<EventCamera>> EventCamera::all() {
  std::vector<std::pair<float, EventCamera*>> sorted;
  for (EventCamera* camera : cameras)
    if (const Ref<Camera> eye = camera->object().get<Camera>(); eye && eye->activeAndEnabled())
      sorted.emplace_back(eye->depth, camera);
  std::sort(sorted.begin(), sorted.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
  std::vector<Ref<EventCamera>> all;
  for (const auto& [depth, camera] : sorted) all.emplace_back(camera);
  return all;
}

Hit hitTest(Vec2 pixels) {
  const Vec2 place{pixels.x / Screen::width(), pixels.y / Screen::height()};
  for (const Ref<EventCamera>& one : EventCamera::all()) {
    const Camera& camera = *one->object().get<Camera>();
    if (!camera.viewport.contains(place) || camera.target != nullptr) continue;
    const bool widgets = one->sees == EventCamera::Sees::widgets;
    if (const Ref<Object> found = widgets ? widgetUnder(camera, pixels) : thingUnder(*one, camera, pixels))
      return {found, widgets};
  }
  return {};
}

}  // namespace widget
