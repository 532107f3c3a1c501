// The place at the top of the screen where news slide in: one piece at a time, whichever popup brings it.
#pragma once

#include "core/game_state.h"
#include "engine/component.h"

class NewsStrip {
 public:
  bool isFreeFor(const engine::Component& toast) const { return !shown_ || shown_.get() == &toast; }
  void take(engine::Component& toast) { shown_ = engine::Ref<engine::Component>(&toast); }
  void leave(const engine::Component& toast) {
    if (shown_.get() == &toast) shown_ = {};
  }

 private:
  engine::Ref<engine::Component> shown_;
};
inline NewsStrip& newsStrip() { return gameState<NewsStrip>(); }

// Waits until the place is free, and takes it.
inline engine::Routine takeNewsStrip(engine::Component& toast) {
  while (!newsStrip().isFreeFor(toast)) co_await engine::nextFrame();
  newsStrip().take(toast);
}
