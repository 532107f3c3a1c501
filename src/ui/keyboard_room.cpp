#include "ui/keyboard_room.h"

#include "engine/input.h"
#include "ui/gui_manager.h"
#include "ui/toasts.h"
#include "widgets/root.h"
#include "widgets/spring.h"
#include "widgets/text_input.h"

namespace {

void endToast() {
  GUIManager* const gui = GUIManager::Instance();  // none while the program ends
  if (auto* const toast = gui ? gui->GetPopupRoot<POPUP_common_popup_resize_toast>() : nullptr)
    toast->OnFinishToast();
}

}  // namespace

engine::Routine util::makeRoomForKeyboard(engine::Object& window, const widget::TextInput& field,
                                          const engine::Object& above, const engine::Object& usual) {
  std::optional<bool> isAbove;  // none: the window has not been placed yet
  for (;; co_await engine::nextFrame()) {
    const bool isTyping = field.selected();
    if (isAbove == isTyping) continue;
    // A touch beside the field ends the typing, and the button that it presses must stay under the finger.
    const bool hasJustTyped = isAbove == true && !isTyping;
    if (hasJustTyped && !engine::Input::get().touches().empty()) continue;
    isAbove = isTyping;
    if (isTyping) {
      endToast();  // it stands where the window goes
      // Popups are made before they have their place on the screen, so the edge may be anywhere.
      if (const auto edge = above.inParents<widget::Anchor>()) edge->place();
    }
    const engine::Vec3 target = (isTyping ? above : usual).worldPosition();
    widget::PositionSpring::begin(window, window.parent()->toWorld().inverse().point(target));
  }
}
