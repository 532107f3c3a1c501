#include "ui/toast_rows.h"

#include "core/game_state.h"

namespace {
struct ToastRows {
  std::array<engine::Ref<widget::Anchor>, 4> toasts;
};
}  // namespace

void placeAmongToasts(widget::Anchor& toast) {
  constexpr float rowHeight = 104;
  toast.place();
  auto& rows = gameState<ToastRows>().toasts;
  for (auto& taken : rows)
    if (taken.get() == &toast || (taken && !taken->object().activeInHierarchy())) taken = nullptr;
  const bool isElsewhere = toast.relativeOffset.x != 0 || toast.relativeOffset.y != 0;
  const auto row = std::ranges::find_if(rows, [](const auto& taken) { return !taken; });
  if (isElsewhere || row == rows.end()) return;
  *row = toast;
  const float down = rowHeight * static_cast<float>(row - rows.begin());
  toast.object().setPosition(toast.object().position() - engine::Vec3{0, down, 0});
}
