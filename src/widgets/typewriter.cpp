#include "widgets/typewriter.h"

#include "engine/world.h"

namespace widget {

namespace {
const engine::ComponentClass<Typewriter> registered{"Typewriter"};
}

void Typewriter::restart() {
  shown_ = 0;
  running_ = true;
  if (const auto label = object().get<Label>()) label->reveal(0);
}

void Typewriter::finish() {
  if (!running_) return;
  running_ = false;
  if (const auto label = object().get<Label>()) label->revealAll();
  finished();
}

void Typewriter::disabled() {
  running_ = false;
  if (const auto label = object().get<Label>()) label->revealAll();
}

void Typewriter::update() {
  if (!running_) return;
  const auto label = object().get<Label>();
  if (!label) return;
  shown_ += engine::World::current().time.frame * lettersPerSecond;
  const float fading = fadeIn * lettersPerSecond;
  if (shown_ >= label->letterCount() + fading) return finish();
  label->reveal(shown_, fading);
}

void Typewriter::fields(engine::FieldVisitor& f) {
  f("speed", lettersPerSecond);
  f("fadeIn", fadeIn);
}

}  // namespace widget
