#pragma once

#include "session/disconnect.h"

namespace util {

// Whether a web reply comes too late for the component that has asked: it is gone, or the player has been
// told that the connection was lost.
inline bool Disconnected(const engine::Ref<engine::Component>& asker) {
  return !asker || connection()._showDisconnectPopup;
}

}  // namespace util
