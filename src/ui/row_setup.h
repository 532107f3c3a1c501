// What screens and rows do while they set themselves up.
#pragma once

#include "engine/object.h"

namespace widget {
class Label;
class Texture;
}  // namespace widget

namespace util {

void showNothing(widget::Label& label);
void showNothing(widget::Texture& texture);
// Blanks texts and pictures, each a `Bound` or a `Ref`: util::SetEmpty(name, icon, grade);
void SetEmpty(const auto&... fields) {
  const auto blank = [](const auto& field) {
    if (field) showNothing(*field);
  };
  (blank(fields), ...);
}

// The red dot "new" below `obj`. `count` is the number on it; -1 leaves what stands there. Never shown while
// Apple reviews the build.
void SetActiveNew(const engine::Object& obj, bool show, int32_t count = -1);

}  // namespace util
