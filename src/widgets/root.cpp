#include "widgets/root.h"

#include "engine/world.h"
#include "widgets/panel.h"

namespace widget {

using engine::Camera;
using engine::lerp;
using engine::Object;
using engine::Ref;
using engine::Screen;
using engine::Vec2;
using engine::Vec3;

namespace {
const engine::ComponentClass<Root> registeredRoot{"Root"};
const engine::ComponentClass<Anchor> registeredAnchor{"Anchor"};
const engine::ComponentClass<Viewport> registeredViewport{"Viewport"};
}  // namespace

void Root::setHeights(int minimum, int maximum) {
  if (minimum == minimum_ && maximum == maximum_) return scale();
  minimum_ = minimum;
  maximum_ = maximum;
  scale();
  layOutAgain();
}

int Root::activeHeight() const {
  return std::clamp(Screen::height(), minimum_, std::max(minimum_, maximum_));
}

Vec2 Root::size() const {
  const int height = activeHeight();
  return {std::trunc(static_cast<float>(Screen::width()) / std::max(Screen::height(), 1) * height),
          static_cast<float>(height)};
}

void Root::fit(int screenWidth, int screenHeight) {
  if (screenWidth == 0) return;
  const int height = screenHeight * unitsWide / screenWidth;
  setHeights(height, height);
}

Ref<Root> Root::of(const Object& object) {
  if (const Ref<Root> above = object.inParents<Root>()) return above;
  return engine::World::current().findComponent<Root>();
}

void Root::scale() {
  const float unit = 2.f / std::max(activeHeight(), 1);
  object().setScale({unit, unit, unit});
  pixelsPerUnit_ = static_cast<float>(Screen::height()) / std::max(activeHeight(), 1);
}

void Root::layOutAgain() {
  for (const auto& anchor : object().allInChildren<Anchor>()) anchor->place();
  // Letters change their pixels, those of hidden screens too.
  for (const auto& widget : object().allInChildren<Widget>(true)) widget->markChanged();
}

void Root::fields(engine::FieldVisitor& f) {
  f("minimumHeight", minimum_);
  f("maximumHeight", maximum_);
}

void Root::fieldsChanged() { scale(); }

void Root::created() {
  screenWidth_ = Screen::width();
  screenHeight_ = Screen::height();
  fit(screenWidth_, screenHeight_);
}

void Root::update() {
  if (screenWidth_ == Screen::width() && screenHeight_ == Screen::height()) return;
  const int before = activeHeight();
  created();
  if (activeHeight() == before) layOutAgain();  // a larger window of the same shape
}

void Anchor::place() {
  static constexpr Vec2 places[] = {{0, 0},    {0, 0.5f}, {0, 1},    {0.5f, 1},   {1, 1},
                                    {1, 0.5f}, {1, 0},    {0.5f, 0}, {0.5f, 0.5f}};
  const Vec2 at = places[static_cast<int>(side)] + relativeOffset;
  Vec3 low, high;
  const Ref<Root> root = Root::of(object());
  if (const Ref<Camera> camera = Camera::ofLayer(object().layer())) {
    low = camera->viewportToWorld({0, 0, 0});
    high = camera->viewportToWorld({1, 1, 0});
  } else if (root) {
    const Vec3 half = root->object().toWorld().direction(Vec3(root->size() * 0.5f));
    low = root->object().worldPosition() - half;
    high = root->object().worldPosition() + half;
  } else {
    return;
  }
  const float unit = root ? root->object().worldScale().x : 1;
  const Vec3 now = object().worldPosition();
  object().setWorldPosition(
      {lerp(low.x, high.x, at.x) + offset.x * unit, lerp(low.y, high.y, at.y) + offset.y * unit, now.z});
}

void Anchor::fields(engine::FieldVisitor& f) {
  f("side", side);
  f("relativeOffset", relativeOffset);
  f("offset", offset);
}

void Anchor::fieldsChanged() {
  if (activeAndEnabled()) place();
}

void Viewport::lateUpdate() {
  const Ref<Camera> own = object().get<Camera>();
  if (!own || !source || !topLeft || !bottomRight) return;
  const Vec2 screen(Screen::width(), Screen::height());
  const Vec3 a = source->worldToScreen(topLeft->worldPosition());
  const Vec3 b = source->worldToScreen(bottomRight->worldPosition());
  const engine::Rect seen{a.x / screen.x, b.y / screen.y, (b.x - a.x) / screen.x, (a.y - b.y) / screen.y};
  const bool some = seen.width > 0 && seen.height > 0;
  own->setEnabled(some);
  if (!some) return;
  own->viewport = seen;
  own->size = fullSize * seen.height;
}

void Viewport::fields(engine::FieldVisitor& f) {
  f("source", source);
  f("topLeft", topLeft);
  f("bottomRight", bottomRight);
  f("fullSize", fullSize);
}

}  // namespace widget
