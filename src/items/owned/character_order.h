// Where characters are offered, the strongest comes first.
#pragma once

#include <array>
#include <map>

#include "items/owned/character.h"

namespace util {

// By character: the group of its first row in the book.
std::map<int32_t, int32_t> characterGroups();

class CharacterOrder {
 public:
  std::array<int64_t, 5> strengthOf(const Character& character) const;  // to be compared

 private:
  std::map<int32_t, int32_t> groups_ = characterGroups();
};

}  // namespace util
