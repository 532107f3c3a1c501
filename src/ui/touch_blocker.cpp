#include "ui/touch_blocker.h"

#include "widgets/make.h"
#include "widgets/panel.h"

namespace util {

engine::Object& AddTouchBlocker(engine::Object& parent, std::string_view name, int depth) {
  engine::Object& blocker = widget::addChild(parent, name);
  auto& cover = blocker.add<widget::Widget>();
  cover.setSize(10000, 10000);
  cover.setDepth(depth);
  auto& collider = blocker.add<widget::Collider>();
  collider.size = {10000, 10000, 0};
  collider.trigger = true;
  return blocker;
}

engine::Object& AddLockInput(engine::Object& go) { return AddTouchBlocker(go, "LockInput", 1000); }

engine::Object& coverWhole(engine::Object& top, std::string_view name) {
  int depth = 0;
  for (const auto& panel : top.allInChildren<widget::Panel>(true)) depth = std::max(depth, panel->depth());
  engine::Object& cover = AddTouchBlocker(top, name, 0);
  cover.add<widget::Panel>().setDepth(depth + 1);
  return cover;
}

}  // namespace util
