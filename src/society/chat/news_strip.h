// The place at the top of the screen where news slide in: one piece at a time, whichever popup brings it.
#pragma once

#include "app/game_global.h"
#include "core/game_state.h"
#include "engine/component.h"
#include "engine/world.h"

class NewsStrip {
 public:
  // It covers the next steps of the stairs, which are climbed against the clock.
  bool isFreeFor(const engine::Component& toast) const {
    return (!shown_ || shown_.get() == &toast) && !global().isIn(SCENE::SCENE_MINIGAME_TAPTAP);
  }
  void take(engine::Component& toast) { shown_ = engine::Ref<engine::Component>(&toast); }
  void leave(const engine::Component& toast) {
    if (shown_.get() == &toast) shown_ = {};
  }
  // For the next piece. Any client can write news, so a board is left free between them, and what comes too soon
  // is dropped.
  bool isDue() {
    constexpr double pause = 20;  // seconds from one to the next
    if (global().isInMatch() && engine::realTime() < lastAt_ + pause) return false;
    lastAt_ = engine::realTime();
    return true;
  }

 private:
  engine::Ref<engine::Component> shown_;
  double lastAt_ = -1000;
};
inline NewsStrip& newsStrip() { return gameState<NewsStrip>(); }

// Waits until the place is free, and takes it.
inline engine::Routine takeNewsStrip(engine::Component& toast) {
  while (!newsStrip().isFreeFor(toast)) co_await engine::nextFrame();
  newsStrip().take(toast);
}
