#include "ui/keyboard_room.h"

#include "engine/input.h"
#include "widgets/spring.h"
#include "widgets/text_input.h"

engine::Routine util::makeRoomForKeyboard(engine::Object& window, const widget::TextInput& field,
                                          const engine::Object& above, const engine::Object& usual) {
  for (std::optional<bool> isAbove;; co_await engine::nextFrame()) {
    const bool isTyping = field.selected();
    if (isAbove == isTyping) continue;
    // A touch beside the field ends the typing, and the button that it presses must stay under the finger.
    if (isAbove && !isTyping && !engine::Input::get().touches().empty()) continue;
    isAbove = isTyping;
    const engine::Vec3 target = (isTyping ? above : usual).worldPosition();
    widget::PositionSpring::begin(window, window.parent()->toWorld().inverse().point(target));
  }
}
