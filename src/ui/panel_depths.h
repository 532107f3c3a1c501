// Which panel lies above which, and the dark back behind one.
#pragma once

#include "engine/object.h"

namespace util {

// So far above the nearest panel around it.
void RedepthPanel(engine::Object& target, int plusDepth);
// Gives the panels below the object depths without gaps above its own panel, or the nearest around it. Their
// order stays.
void NormalizePanelDepths(engine::Object& gameObject);

// Dims what lies behind and takes its touches. A popup closes with a click on it.
engine::Object& AddLockBack(engine::Object& go);

}  // namespace util
