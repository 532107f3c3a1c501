// Taps that follow each other more quickly, or more briskly, than the test player has them.
#pragma once

#include "engine/input.h"
#include "testing/playing.h"
#include "testing/sight.h"

inline void tapWithoutWaiting(Playing& player, engine::Vec2 place) {
  for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) {
    engine::Input::get().touch(0, place, phase);
    player.frame();
  }
}

inline void tapTwiceQuickly(Playing& player, const Playing::Thing& thing) {
  const engine::Vec2 place = sight::middleOf(player.the(thing));
  tapWithoutWaiting(player, place);
  player.tapAt(place);
}

inline void tapAgainAndAgain(Playing& player, engine::Vec2 place, double seconds, double pause) {
  for (double left = seconds; left > 0; left -= pause + 2 * Playing::frameSeconds) {
    tapWithoutWaiting(player, place);
    player.pass(pause);
  }
}

// As somebody does who wants things to go on.
inline void tapHurriedly(Playing& player, engine::Vec2 place, double seconds) {
  tapAgainAndAgain(player, place, seconds, 0.2);
}

// As somebody does who sees each answer, and knows the way.
inline void tapBriskly(Playing& player, engine::Vec2 place, double seconds) {
  tapAgainAndAgain(player, place, seconds, 0.35);
}
