// Numbers on things that stand on the board, where there are no labels.
#pragma once

#include <algorithm>

#include "engine/object.h"
#include "engine/sprite_renderer.h"

// The nearest of 0 to 9.
inline void showDigit(engine::Object& picture, int64_t digit) {
  digit = std::clamp<int64_t>(digit, 0, 9);
  picture.get<engine::SpriteRenderer>()->setPicture("digits_money/" + std::to_string(digit));
}

// The nearest of 00 to 99, on a "frames/two_digits".
inline void showTwoDigits(engine::Object& holder, int32_t number) {
  number = std::clamp(number, 0, 99);
  showDigit(*holder.find("num_1"), number / 10);
  showDigit(*holder.find("num_2"), number % 10);
}
