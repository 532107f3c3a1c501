// A gesture with two hands: one holds a row of a list, the other one scrolls the list.
#pragma once

#include "engine/input.h"
#include "testing/playing.h"
#include "testing/sight.h"

// Drops the row onto `target` when all rows that were seen have left the view. `other` is a row beside it.
inline void dragWhileScrolling(Playing& player, const engine::Object& row, const engine::Object& other,
                               const engine::Object& target) {
  using enum engine::TouchPhase;
  using engine::Vec2;
  const auto touch = [&](int finger, Vec2 place, engine::TouchPhase phase) {
    engine::Input::get().touch(finger, place, phase);
    player.pass(0.05);
  };
  const Vec2 from = sight::middleOf(row), to = sight::middleOf(target), beside = sight::middleOf(other);
  touch(0, from, began), player.pass(0.4), touch(0, from + Vec2{-40, 0}, moved);
  for (int swipe = 0; swipe < 4; ++swipe) {
    touch(1, beside, began);
    for (const float up : {100.f, 200.f, 300.f, 400.f}) touch(1, beside + Vec2{0, up}, moved);
    touch(1, beside + Vec2{0, 400}, ended), player.pass(0.5);
  }
  for (const float part : {0.3f, 0.6f, 1.f, 1.f}) touch(0, from + (to - from) * part, moved);
  touch(0, to, ended), player.pass(0.5);
}
