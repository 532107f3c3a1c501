// A cell that only shows its character, and can't be dragged. One that the tables don't know is a silhouette
// of its grade.
#pragma once

#include "items/characters/small_character.h"

ITEM_character_small_list& showStill(ITEM_character_small_list& cell,
                                     const std::shared_ptr<Character>& character);
