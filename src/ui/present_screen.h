// The screen that the present scene shows, for code outside of its controller.
#pragma once

#include "ui/scene_message_ex.h"

// Null when the screen is of another class.
template <class Screen>
Screen* presentScreen() {
  const auto* scene = SceneMessageEx::current();
  return scene ? dynamic_cast<Screen*>(scene->_CurrentRoot.get()) : nullptr;
}
