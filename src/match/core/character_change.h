// A player goes on with another character.
#pragma once

#include <cstdint>

class Player;
struct USER_ITEM_CHARACTER;

// Whom the player has brought along for this place; none where the place is empty.
const USER_ITEM_CHARACTER* substituteAt(const Player& player, int32_t place);

// A moment: their equipment has it now, and the hand its skill.
struct CharacterChanged {
  int64_t playerID;
  bool isAnimation;
};
