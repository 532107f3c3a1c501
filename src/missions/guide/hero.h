// The player's own character as a figure of the small games. Its place holds the poses "idle", "happy", "sad"
// and "walk".
#pragma once

#include "engine/object.h"

namespace guide {
void showHero(engine::Object& place);
}  // namespace guide
