// What keeps touches from reaching the things behind, and the sounds of popups.
#pragma once

#include "engine/object.h"

namespace util {

// An unseen widget over everything below it in drawing order.
engine::Object& AddTouchBlocker(engine::Object& parent, std::string_view name, int depth);
engine::Object& AddLockInput(engine::Object& go);  // over the object's own content

void PlayPopupInSound();
void PlayPopupOutSound();

}  // namespace util
