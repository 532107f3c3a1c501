// Words whose form depends on what stands before them. Texts name both forms, and the right one is chosen
// once the values are known:
//
//   {0}을(를) 받았어요   알을 받았어요, 카드를 받았어요: a Korean particle follows the sound before it
//   {0} turn(s) left    1 turn left, 2 turns left; also match(es) and city(ies)
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace text {

// Adds the right one of the forms that `rest` begins with, and says how much of `rest` named them. 0 when it
// names none, or when nobody can tell: then both stay.
size_t chooseForm(std::string& written, std::string_view rest);

std::string_view ordinalEnding(int64_t number);  // "st", "nd", "rd" or "th": 1st, 11th, 21st

}  // namespace text
