// Two taps that are too quick for a choice of one's own.
#pragma once

#include "engine/input.h"
#include "testing/playing.h"
#include "testing/sight.h"

inline void tapWithoutWaiting(Playing& player, engine::Vec2 place) {
  for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended})
    engine::Input::get().touch(0, place, phase), player.frame();
}

inline void tapTwiceQuickly(Playing& player, const Playing::Thing& thing) {
  const engine::Vec2 place = sight::middleOf(player.the(thing));
  tapWithoutWaiting(player, place);
  player.tapAt(place);
}

// As somebody does who wants things to go on.
inline void tapHurriedly(Playing& player, engine::Vec2 place, double seconds) {
  constexpr double pause = 0.3;
  for (double left = seconds; left > 0; left -= pause + 2 * Playing::frameSeconds) {
    tapWithoutWaiting(player, place);
    player.pass(pause);
  }
}
