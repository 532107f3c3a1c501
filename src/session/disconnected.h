#pragma once

#include "session/disconnect.h"

namespace util {

// A web reply that is handed to a callback is dropped then.
inline bool Disconnected(const engine::Ref<engine::Component>& c) {
  return !c || connection()._showDisconnectPopup;
}

}  // namespace util
