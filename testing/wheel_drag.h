// A gesture with the mouse: it holds a row of a list while its wheel scrolls the list.
#pragma once

#include "engine/input.h"
#include "testing/playing.h"
#include "testing/sight.h"

// Drops the row onto `target` once all rows that were seen have left the view.
inline void dragWhileScrolling(Playing& player, const engine::Object& row, const engine::Object& target) {
  using enum engine::TouchPhase;
  engine::Input& input = engine::Input::get();
  const auto touch = [&](engine::Vec2 place, engine::TouchPhase phase) {
    input.touch(0, place, phase);
    player.pass(0.05);
  };
  const engine::Vec2 from = sight::middleOf(row), to = sight::middleOf(target);
  touch(from, began);
  player.pass(0.4);
  touch(from - engine::Vec2{40, 0}, moved);
  input.movePointer(from);
  constexpr float steps = 15;
  input.scroll({0, -steps});
  player.pass(1);
  for (const float part : {0.3f, 0.6f, 1.f, 1.f}) touch(from + (to - from) * part, moved);
  touch(to, ended);
  player.pass(0.5);
}
