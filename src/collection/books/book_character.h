// A character as the book shows it: nobody owns it, and it is fully grown for its grade.
#pragma once

#include "items/owned/character.h"

inline std::shared_ptr<Character> bookCharacter(int32_t id, int32_t grade) {
  return Character::Create(
      {.seq = -1, .iteminfo_char_ID = id, .grade = grade, .exp = Character::MaxExp(id, grade)});
}
