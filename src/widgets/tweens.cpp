#include "widgets/tweens.h"

#include "widgets/image.h"
#include "widgets/panel.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<TweenPosition> position{"TweenPosition"};
const ComponentClass<TweenScale> scale{"TweenScale"};
const ComponentClass<TweenRotation> rotation{"TweenRotation"};
const ComponentClass<TweenColor> color{"TweenColor"};
const ComponentClass<TweenAlpha> alpha{"TweenAlpha"};
const ComponentClass<TweenWidth> width{"TweenWidth"};
const ComponentClass<TweenHeight> height{"TweenHeight"};
const ComponentClass<TweenFill> fillAmount{"TweenFill"};
}  // namespace

Vec3 TweenPosition::value() { return inWorld ? object().worldPosition() : object().position(); }
void TweenPosition::setValue(Vec3 position) {
  if (inWorld)
    object().setWorldPosition(position);
  else
    object().setPosition(position);
}

TweenRotation& TweenRotation::begin(Object& object, float duration, Vec3 to, float delay) {
  TweenRotation& tween = prepare<TweenRotation>(object, duration, delay);
  const auto near = [](float from, float to) { return to - std::remainder(to - from, 360.f); };
  const Vec3 now = tween.value();
  tween.from = {near(now.x, to.x), near(now.y, to.y), near(now.z, to.z)};
  tween.to = to;
  tween.launch();
  return tween;
}

Color TweenColor::value() {
  const Ref<Widget> widget = object().inChildren<Widget>(true);
  return widget ? widget->color() : Color();
}
void TweenColor::setValue(Color color) {
  if (const Ref<Widget> widget = object().inChildren<Widget>(true)) widget->setColor(color);
}

float TweenAlpha::value() {
  if (const Ref<Panel> panel = object().get<Panel>()) return panel->alpha();
  const Ref<Widget> widget = object().inChildren<Widget>(true);
  return widget ? widget->alpha() : 1;
}
void TweenAlpha::setValue(float alpha) {
  if (const Ref<Panel> panel = object().get<Panel>())
    panel->setAlpha(alpha);
  else if (const Ref<Widget> widget = object().inChildren<Widget>(true))
    widget->setAlpha(alpha);
}

float TweenWidth::value() {
  const Ref<Widget> widget = object().get<Widget>();
  return widget ? widget->width() : 0;
}
void TweenWidth::setValue(float width) {
  if (const Ref<Widget> widget = object().get<Widget>()) widget->setWidth(std::lround(width));
}

float TweenHeight::value() {
  const Ref<Widget> widget = object().get<Widget>();
  return widget ? widget->height() : 0;
}
void TweenHeight::setValue(float height) {
  if (const Ref<Widget> widget = object().get<Widget>()) widget->setHeight(std::lround(height));
}

float TweenFill::value() {
  const Ref<Image> image = object().get<Image>();
  return image ? image->fillAmount() : 0;
}
void TweenFill::setValue(float amount) {
  if (const Ref<Image> image = object().get<Image>()) image->setFillAmount(clamp01(amount));
}

}  // namespace widget
