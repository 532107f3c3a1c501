// The looks of a skill card that depend on its grade.
#pragma once

#include <algorithm>
#include <string>

#include "data/records/define.h"

// As many stars as the grade says, up to six. The grades above have other marks besides.
constexpr int32_t starsOfCard(int32_t grade) {
  return std::min<int32_t>(grade, Define::ITEM_SKLL_GRADE::GRADE_6);
}
// The number of its frame.
constexpr int32_t frameOfCard(int32_t grade) {
  return std::clamp<int32_t>(grade, 1, Define::ITEM_SKLL_GRADE::GRADE_6_INFINITY);
}
inline std::string cardFrame(int32_t grade) { return "card_frame_" + std::to_string(frameOfCard(grade)); }
inline std::string cardIconFrame(int32_t grade) { return "icon_frame_" + std::to_string(frameOfCard(grade)); }
