#include "widgets/spring.h"

#include "engine/world.h"
#include "widgets/panel.h"
#include "widgets/scroll_view.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<PositionSpring> positionSpring{"PositionSpring"};
const ComponentClass<PanelSpring> panelSpring{"PanelSpring"};
}  // namespace

float springPart(float strength, float seconds) {
  const float milliseconds = std::min(seconds, 1.f) * 1000;
  return 1 - std::pow(1 - clamp01(strength * 0.001f), milliseconds);
}

void Spring::fields(FieldVisitor& f) {
  f("target", target);
  f("strength", strength);
}

void Spring::enabled() { nearEnough_ = std::max(0.0001f, (target - place()).length() * 0.001f); }

void Spring::update() {
  const Vec3 way = target - place();
  const Vec3 step = way * springPart(strength, World::current().time.frame);
  if ((way - step).length() > nearEnough_) return moveTo(place() + step);
  moveTo(target);
  setEnabled(false);
  finished();
}

void PositionSpring::fields(FieldVisitor& f) {
  Spring::fields(f);
  f("inWorld", inWorld);
}
Vec3 PositionSpring::place() const { return inWorld ? object().worldPosition() : object().position(); }
void PositionSpring::moveTo(Vec3 place) {
  if (inWorld)
    object().setWorldPosition(place);
  else
    object().setPosition(place);
}

void PanelSpring::moveTo(Vec3 place) {
  scrollPanel(object(), place - object().position());
  if (const Ref<ScrollView> view = object().get<ScrollView>()) view->updateScrollBars();
}

void scrollPanel(Object& object, Vec3 amount) {
  object.setPosition(object.position() + amount);
  if (const Ref<Panel> panel = object.get<Panel>()) panel->setClipOffset(panel->clipOffset() - Vec2(amount));
}

}  // namespace widget
