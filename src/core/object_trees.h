#pragma once

#include "engine/object.h"

namespace util {

// Mirrors a model. `scale` is the scale with which it was made.
void FlipMesh(engine::Object& model, bool flip, engine::Vec3 scale);

// The children leave the tree at once, so that a list can be filled again in the same frame.
void DestroyChildrenDetached(engine::Object& parent);

}  // namespace util
