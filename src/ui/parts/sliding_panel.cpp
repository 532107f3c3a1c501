#include "ui/parts/sliding_panel.h"

#include "ui/presentation.h"

void SlidingPanel::slideIn(std::string clips) {
  clips_ = std::move(clips);
  object().setActive(true);
  if (!std::exchange(isShown_, true)) restart(slide("_in"), "slide");
}

void SlidingPanel::hide() {
  if (std::exchange(isShown_, false)) restart(slide("_out"), "slide");
}

engine::Routine SlidingPanel::slide(std::string way) {
  co_await playHeld(object(), clips_ + way);  // a quick second tap would close it again
  object().setActive(isShown_);
}
