#include "ui/parts/sliding_panel.h"

#include "ui/awaited_motions.h"

void SlidingPanel::slideIn(std::string clips) {
  clips_ = std::move(clips);
  object().setActive(true);
  if (!std::exchange(isShown_, true)) restart(slide("_in"), "slide");
}

void SlidingPanel::hide() {
  if (std::exchange(isShown_, false)) restart(slide("_out"), "slide");
}

engine::Routine SlidingPanel::slide(std::string way) {
  co_await util::WaitAnimation(object(), clips_ + way);
  object().setActive(isShown_);
}
