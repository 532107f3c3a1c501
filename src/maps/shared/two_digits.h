// A number from 00 to 99 on something that stands on the board, where there are no labels.
#pragma once

#include <algorithm>

#include "engine/object.h"
#include "engine/sprite_renderer.h"

// The holder is a "frames/two_digits".
inline void showTwoDigits(engine::Object& holder, int32_t number) {
  number = std::clamp(number, 0, 99);
  for (const auto& [place, digit] : {std::pair("num_1", number / 10), {"num_2", number % 10}})
    holder.find(place)->get<engine::SpriteRenderer>()->setPicture("digits_money/" + std::to_string(digit));
}
