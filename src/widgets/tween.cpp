#include "widgets/tween.h"

#include "engine/log.h"
#include "engine/world.h"

namespace widget {

using namespace engine;

void Tween::fields(FieldVisitor& f) {
  f("duration", duration);
  f("delay", delay);
  f("style", style);
  f("curve", curveText_);
  f("group", group);
  finished.fields("finished", f);
}

void Tween::fieldsChanged() {
  if (curveText_.empty()) return;
  guarded("curve of a tween", [&] { curve = Curve::parse(curveText_); });
}

void Tween::enabled() { since_ = World::current().time.now + delay; }

void Tween::play(bool forwards) {
  forwards_ = forwards;
  setEnabled(true);
}

void Tween::resetToStart() {
  sample(forwards_ ? 0 : 1, false);
  enabled();
}

void Tween::sample(float progress, bool finished) {
  setProgress(progress);
  step(curve.empty() ? progress_ : curve.at(progress_), finished);
}

void Tween::update() {
  const double now = World::current().time.now;
  if (now < since_) return;
  const float passed = now - std::exchange(since_, now);
  const float target = progress_ + (duration > 0 ? passed / duration : 1) * (forwards_ ? 1 : -1);
  if (style == Style::once) {
    const bool arrived = forwards_ ? target >= 1 : target <= 0;
    sample(target, arrived);
    if (arrived) arrive();
  } else if (style == Style::loop) {
    sample(target - std::floor(target), false);
  } else {
    // One way there and one back are a round of 2.
    const float round = forwards_ ? target : 2 - target;
    const float place = round - 2 * std::floor(round / 2);
    forwards_ = place <= 1;
    sample(forwards_ ? place : 2 - place, false);
  }
}

void Tween::arrive() {
  setEnabled(false);  // first, because a handler may start it again
  const Handlers<> once = std::exchange(once_, {});
  finished(object());
  once();
}

void Tween::prepared(float time, float wait) {
  duration = time;
  delay = wait;
  style = Style::once;
  curve = {};
  progress_ = 0;
  forwards_ = true;
}

void Tween::launch() {
  if (duration <= 0) {
    sample(1, true);
    arrive();
  } else {
    setEnabled(true);
    enabled();
  }
}

}  // namespace widget
