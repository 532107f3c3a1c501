// A player goes on with another character.
#pragma once

#include <cstdint>

class Player;
class ingame_main;
struct USER_ITEM_CHARACTER;

// Whom the player has brought along for this place; none where the place is empty.
const USER_ITEM_CHARACTER* substituteAt(const Player& player, int32_t place);

// Gives them that character with its mastery and its skill; nobody sees it yet. An empty place changes nothing.
void takeSubstitute(ingame_main& main, Player& player, int32_t place);

// A moment: the piece is the new one.
struct CharacterChanged {
  int64_t playerID;
  bool isAnimation;
};
