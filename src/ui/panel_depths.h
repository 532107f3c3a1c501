// Which panel lies above which, and models among them.
#pragma once

#include "engine/object.h"

namespace util {

// Puts the object's panel `plusDepth` above the nearest panel around it.
void RedepthPanel(engine::Object& target, int plusDepth);
// Gives the shown panels below the object depths without gaps above its own panel, or the nearest around it.
// Their order stays.
void NormalizePanelDepths(engine::Object& gameObject);

// Draws a model, which is no widget, over all that its panel draws and below the next panel. To be called in
// every frame, because the panel may draw more than before.
void drawOverPanel(engine::Object& model);

}  // namespace util
