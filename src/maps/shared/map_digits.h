// Numbers on things that stand on the board, where there are no labels.
#pragma once

#include <algorithm>

#include "engine/object.h"
#include "engine/sprite_renderer.h"

// The nearest of 0 to 9.
inline void showDigit(engine::Object& picture, int64_t digit) {
  picture.get<engine::SpriteRenderer>()->setPicture("map_digits/" +
                                                    std::to_string(std::clamp<int64_t>(digit, 0, 9)));
}
