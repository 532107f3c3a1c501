#include "ui/touch_blocker.h"

#include "core/sound_manager.h"
#include "widgets/make.h"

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

void PlayPopupInSound() { SoundManager::PlayEffect("FX_Popup_In"); }
void PlayPopupOutSound() { SoundManager::PlayEffect("FX_Popup_Out"); }

}  // namespace util
