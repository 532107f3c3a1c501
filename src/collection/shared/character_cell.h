// Makes a cell only show a character: it can't be dragged, and has no marks. A character that the tables
// don't know becomes a silhouette with the stars of its grade.
#pragma once

#include "items/characters/small_character.h"

ITEM_character_small_list& showStill(ITEM_character_small_list& cell,
                                     const std::shared_ptr<Character>& character);
