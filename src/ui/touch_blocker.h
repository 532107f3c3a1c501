// What keeps touches from reaching the things behind.
#pragma once

#include "engine/object.h"

namespace util {

// An unseen widget over everything below it in drawing order.
engine::Object& AddTouchBlocker(engine::Object& parent, std::string_view name, int depth);
engine::Object& AddLockInput(engine::Object& go);  // over the object's own content
// The same on a panel above all panels of the object.
engine::Object& coverWhole(engine::Object& top, std::string_view name);
// A black backdrop behind the object's own content. The caller says what a tap on it does.
engine::Object& AddLockBack(engine::Object& go);

}  // namespace util
