// Windows with a field to type in make room for the keyboard on the screen.
#pragma once

#include "engine/object.h"
#include "engine/routine.h"

namespace widget {
class TextInput;
}

namespace util {

// Moves `window` to `above` while its player types, and to `usual` afterwards. Runs while the window is open.
engine::Routine makeRoomForKeyboard(engine::Object& window, const widget::TextInput& field,
                                    const engine::Object& above, const engine::Object& usual);

}  // namespace util
