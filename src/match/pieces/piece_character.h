// Which character is shown for a player of a board.
#pragma once

#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"

// The first character stands in for one that no table knows. Null when that is missing as well.
inline const ITEM_CHARACTER* characterOrFirst(int32_t id) {
  const auto& characters = tables()._itemCharacterMap;
  const ITEM_CHARACTER* row = characters.find(id);
  return row ? row : characters.find(1);
}
