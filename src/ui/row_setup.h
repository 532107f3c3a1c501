// What screens and rows do while they set themselves up.
#pragma once

#include "ui/find.h"

class PavlekLocalize;
namespace widget {
class Grid;
class Label;
class ScrollView;
class Sprite;
class Texture;
}  // namespace widget

namespace util {

// For parts below an object that is not one's own; a component's own are `Bound` (bound.h).
//
//   util::InitializeComponent(slot, PathAttribute{icon, "icon"}, PathAttribute{count, "frame/count"});
//
// A component that its object lacks is added. Where there is no object the field is none, and that is logged.
template <class T>
struct PathAttribute {
  engine::Ref<T>& field;
  std::string_view path;
};
template <class... T>
void InitializeComponent(const engine::Object& root, PathAttribute<T>... marks) {
  const auto bind = [&]<class Part>(PathAttribute<Part> mark) {
    const engine::Ref<engine::Object> found = Find(root, mark.path);
    if constexpr (std::is_same_v<Part, engine::Object>)
      mark.field = found;
    else
      mark.field = found ? &found->getOrAdd<Part>() : nullptr;
  };
  (bind(marks), ...);
}

void showNothing(widget::Label& label);
void showNothing(PavlekLocalize& label);
void showNothing(widget::Texture& texture);
void showNothing(widget::Sprite& sprite);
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

void MoveScroll(widget::ScrollView& view, float value);  // 0: its start, 1: its end
// Scrolls until the end of the first `index` cells is in view, counting one cell to a line.
void MoveGrid(widget::Grid& grid, int index);

}  // namespace util
