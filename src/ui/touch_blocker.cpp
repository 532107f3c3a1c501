#include "ui/touch_blocker.h"

#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

// Makes the widget take all touches of the screen that reach it, wherever it stands.
void coverScreen(widget::Widget& cover) {
  constexpr int beyondAnyScreen = 10000;
  cover.setSize(beyondAnyScreen, beyondAnyScreen);
  cover.object().add<widget::Collider>().size = {beyondAnyScreen, beyondAnyScreen, 0};
}

}  // namespace

namespace util {

engine::Object& AddTouchBlocker(engine::Object& parent, std::string_view name, int depth) {
  engine::Object& blocker = widget::addChild(parent, name);
  auto& cover = blocker.add<widget::Widget>();
  cover.setDepth(depth);
  coverScreen(cover);
  return blocker;
}

engine::Object& AddLockBack(engine::Object& go) {
  auto& black = widget::addSprite(go, "common", "black", -1);
  black.object().setName("LockBack");
  coverScreen(black);
  return black.object();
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
