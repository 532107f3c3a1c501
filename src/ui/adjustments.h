// Small changes to what a template has laid out.
#pragma once

#include "engine/clip.h"
#include "engine/object.h"
#include "engine/reactive.h"

namespace util {

// Scrolls the first panel below `go`, if it clips, so that `target` is as near to its middle as it can be.
void CenterOn(const engine::Object& go, const engine::Object& target);
void UpdateChildPosition(engine::Object* root, engine::Vec3 additionalPos);  // moves each direct child
void UpdateAnimationSpeed(engine::ClipPlayer* animation);  // in a match: all its clips at the match's speed

// Tells each object that is selected, or no longer is.
engine::Stream<std::pair<engine::Ref<engine::Object>, bool>> OnUICameraSelectObservable();

}  // namespace util
