// A part of the screen over the world run's board. Its component stands in the screen's template, and
// UIRunManager begins each one when the board is there.
#pragma once

#include "items/icons/item_parts.h"
#include "modes/world_run/board/run_controller.h"
#include "ui/ui_root_ex.h"

struct BLOCK_RUN_INFO;

class RunPart : public engine::Component {
 public:
  using EState = RunController::EState;
  virtual void Initialize(RunController& run) = 0;  // once
};

namespace run {

// Another part of the same screen; none where the template lacks it.
template <class T>
engine::Ref<T> partBeside(const engine::Component& part) {
  const auto screen = part.object().inParents<UIRootEx>();
  return screen ? screen->object().inChildren<T>(true) : nullptr;
}

// Grows in, or shrinks and is hidden; with the alpha of its panel.
engine::Routine popIn(engine::Ref<engine::Object> shown, float seconds);
engine::Routine popOut(engine::Ref<engine::Object> shown, float seconds);

void showSprite(widget::Texture& texture, const engine::SpritePtr& sprite);  // none: hidden
std::string iconPath(const BLOCK_RUN_INFO& block);

}  // namespace run
