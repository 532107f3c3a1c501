// A player goes on with another character.
#pragma once

#include <cstdint>

// A moment: their equipment has it now, and the hand its skill.
struct CharacterChanged {
  int64_t playerID;
  bool isAnimation;
};
