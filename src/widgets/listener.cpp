#include "widgets/listener.h"

namespace widget {

namespace {
const engine::ComponentClass<Listener> listener{"Listener"};
const engine::ComponentClass<Trigger> trigger{"Trigger"};
}  // namespace

void Trigger::fields(engine::FieldVisitor& f) {
  press.fields("press", f);
  release.fields("release", f);
  click.fields("click", f);
}

}  // namespace widget
