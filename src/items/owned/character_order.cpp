#include "items/owned/character_order.h"

#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"

std::map<int32_t, int32_t> util::characterGroups() {
  std::map<int32_t, int32_t> groups;
  for (const CharacterBookInfo& row : tables()._characterBookInfoList)
    groups.emplace(row.iteminfo_id, row.group);
  return groups;
}

std::array<int64_t, 5> util::CharacterOrder::strengthOf(const Character& character) const {
  const auto group = groups_.find(character.iteminfo_char_ID());
  return {character.grade(), character._isPlus(), character.userItemCharacter.transcendCnt, character._exp(),
          group == groups_.end() ? -1 : group->second};
}
