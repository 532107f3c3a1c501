// Which character is shown for a player of a board.
#pragma once

#include "data/records/rows_character.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/core/player.h"

// The first character stands in for one that no table knows. Null when that is missing as well.
inline const ITEM_CHARACTER* characterOrFirst(int32_t id) {
  const auto& characters = tables()._itemCharacterMap;
  const ITEM_CHARACTER* row = characters.find(id);
  return row ? row : characters.find(1);
}

// The one whose skin the player wears, or their own.
inline const ITEM_CHARACTER* shownCharacter(const Player& player) {
  const ITEM_CHARACTER* skin = tables()._itemCharacterMap.find(player.SkinCharacterId());
  return skin ? skin : characterOrFirst(player.EquipInfo().character.iteminfo_char_ID);
}
