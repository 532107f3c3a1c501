#include "widgets/toggle.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<Toggle> registered{"Toggle"};
std::vector<Toggle*> toggles;  // shown ones
}  // namespace

void Toggle::enlist(bool on) {
  if (on)
    toggles.push_back(this);
  else
    std::erase(toggles, this);
}

void Toggle::fields(FieldVisitor& f) {
  f("value", value_);
  f("group", group);
  f("mark", mark);
  changed.fields("change", f);
}

void Toggle::show() {
  if (mark) mark->setAlpha(value_ ? 1 : 0);
}

void Toggle::setValue(bool on, bool tell) {
  if (on == value_) return show();
  value_ = on;
  show();
  if (on && group != 0)
    for (const Ref<Toggle>& other : std::vector<Ref<Toggle>>(toggles.begin(), toggles.end()))
      if (other && other.get() != this && other->group == group) other->setValue(false, tell);
  if (tell) changed(object());
}

}  // namespace widget
