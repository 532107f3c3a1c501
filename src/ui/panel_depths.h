// Which panel lies above which.
#pragma once

#include "engine/object.h"

namespace util {

// Puts the object's panel `plusDepth` above the nearest panel around it.
void RedepthPanel(engine::Object& target, int plusDepth);
// Gives the panels below the object depths without gaps above its own panel, or the nearest around it. Their
// order stays.
void NormalizePanelDepths(engine::Object& gameObject);

}  // namespace util
