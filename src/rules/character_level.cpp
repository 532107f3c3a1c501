#include "rules/character_level.h"

#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"

int32_t characterLevel(int32_t itemInfoID, int32_t grade, int64_t exp) {
  const auto rows = static_cast<int32_t>(tables().GetCharacterLevelInfoList(itemInfoID).size());
  for (int32_t level = std::min(tables().GetCharacterMaxLevel(grade), rows); level >= 1; --level)
    if (const CHARACTER_LEVEL* row = tables().GetCharacterLevel(itemInfoID, grade, level);
        row && exp >= row->exp)
      return level;
  return 0;
}
