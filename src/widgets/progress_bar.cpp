#include "widgets/progress_bar.h"

#include "engine/draw.h"
#include "widgets/listener.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<ProgressBar> progressBar{"ProgressBar"};
const ComponentClass<Slider> slider{"Slider"};
const ComponentClass<ScrollBar> scrollBar{"ScrollBar"};
}  // namespace

void ProgressBar::fields(FieldVisitor& f) {
  f("value", value_);
  f("foreground", foreground);
  f("thumb", thumb);
  f("direction", direction);
  changed.fields("change", f);
}

void ProgressBar::setValue(float value, bool tell) {
  if (value != unset) value = clamp01(value);
  if (value == value_ || std::isnan(value)) return;
  value_ = value;
  show();
  if (tell && value != unset) changed(object());
}

void ProgressBar::show() {
  if (!foreground) return;
  const float part = clamp01(value_);
  if (auto* image = dynamic_cast<Image*>(foreground.get())) {
    const bool isRound =
        image->drawType() == DrawType::filled && image->fillDirection() == FillDirection::radial360;
    if (image->drawType() == DrawType::simple) image->setDrawType(DrawType::filled);
    if (!isRound)
      image->setFillDirection(horizontal() ? FillDirection::horizontal : FillDirection::vertical,
                              backwards());
    image->setFillAmount(part);
  }
  if (!thumb) return;
  const Rect bar = foreground->rect();
  const float way = backwards() ? 1 - part : part;
  const Vec2 end = horizontal() ? Vec2(bar.x + bar.width * way, bar.center().y)
                                : Vec2(bar.center().x, bar.y + bar.height * way);
  const Vec3 place = foreground->object().toWorld().point(end);
  thumb->setWorldPosition({place.x, place.y, thumb->worldPosition().z});
}

float ProgressBar::touched() const {
  const Ref<Widget> bar = object().get<Widget>() ? object().get<Widget>() : foreground;
  const Ref<Camera> camera = Camera::ofLayer(object().layer());
  if (!bar || !camera) return clamp01(value_);
  const Vec3 place =
      bar->object().toWorld().inverse().point(camera->screenToWorld(Events::get().touch()->position));
  const Rect area = bar->rect();
  const float way = horizontal() ? (place.x - area.x) / std::max(1.f, area.width)
                                 : (place.y - area.y) / std::max(1.f, area.height);
  return backwards() ? 1 - way : way;
}

void Slider::started() {
  if (const Ref<Widget> track = object().get<Widget>())
    track->dimensionsChanged.add([this](Widget&) { show(); }, this);
  const Ref<Object> part = grip();
  if (!part || part.get() == &object()) return;
  Listener& listener = Listener::of(*part);
  listener.press.add([this](Object&, bool down) { onPress(down); }, this);
  listener.drag.add([this](Object&, Vec2 pixels) { onDrag(pixels); }, this);
}

void Slider::onPress(bool down) {
  if (down) follow();
}

void ScrollBar::fields(FieldVisitor& f) {
  Slider::fields(f);
  f("size", size_);
}

Ref<Object> ScrollBar::grip() const { return foreground ? Ref<Object>(foreground->object()) : Ref<Object>(); }

void ScrollBar::setSize(float size) {
  size = std::clamp(size, 0.05f, 1.f);
  if (size == size_) return;
  size_ = size;
  show();
}

void ScrollBar::onPress(bool down) {
  if (!down) return;
  const float start = clamp01(value()) * (1 - size_);
  const float place = touched() - start;
  held_ = place >= 0 && place <= size_ ? place : size_ / 2;
  follow();
}

void ScrollBar::follow() {
  if (size_ < 1) setValue((touched() - held_) / (1 - size_));
}

void ScrollBar::show() {
  const Ref<Widget> track = object().get<Widget>();
  if (!foreground || !track || track == foreground) return;
  const Rect area = track->rect();
  float start = clamp01(value()) * (1 - size_);
  if (backwards()) start = 1 - start - size_;
  const Rect part = horizontal()
                        ? Rect{area.x + area.width * start, area.y, area.width * size_, area.height}
                        : Rect{area.x, area.y + area.height * start, area.width, area.height * size_};
  foreground->setSize(std::lround(part.width), std::lround(part.height));
  const Vec2 pivot = pivotOffset(foreground->pivot());
  const Vec3 place =
      track->object().toWorld().point(Vec2(part.x + part.width * pivot.x, part.y + part.height * pivot.y));
  foreground->object().setWorldPosition(place);
}

}  // namespace widget
