// Whether the relay may tell a match now. To somebody who watches none, it would begin one that isn't there.
#pragma once

#include "engine/hook.h"

namespace net {

inline engine::Hook<bool()> isMatchWatched;

}  // namespace net
