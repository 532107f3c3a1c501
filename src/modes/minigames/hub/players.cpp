#include "modes/minigames/hub/players.h"

#include "app/content_records.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"

namespace minigames {

namespace {

constexpr int32_t canBePlayed = 1;  // equip_flag

std::map<int32_t, CharacterPtr> bestOwned(auto&& counts) {
  std::map<int32_t, CharacterPtr> best;
  for (const auto& [seq, one] : inventory()._characterList) {
    if (!one->characterInfo || hitPoints(*one) < 1 || !counts(*one)) continue;
    CharacterPtr& kept = best[one->iteminfo_char_ID()];
    if (!kept || one->grade() > kept->grade()) kept = one;
  }
  return best;
}

CharacterPtr notOwned(int32_t id) {
  USER_ITEM_CHARACTER record;
  record.seq = record.grade = -1;
  record.iteminfo_char_ID = id;
  return Character::Create(record, false);
}

}  // namespace

int32_t hitPoints(const Character& character) {
  const MinigameGradeToHP* row = tables()._minigameGradeToHPList.find(character.grade());
  return row ? row->hp : 0;
}

std::vector<CharacterPtr> offered(bool onlyOwned) {
  std::vector<CharacterPtr> all;
  if (onlyOwned) {
    const auto best =
        bestOwned([](const Character& one) { return one.characterInfo->equip_flag == canBePlayed; });
    for (const auto& [id, one] : best) all.push_back(one);
  } else {
    const auto best = bestOwned([](const Character&) { return true; });
    for (const ITEM_CHARACTER& row : tables()._itemCharacterMap) {
      if (row.equip_flag != canBePlayed) continue;
      const auto owned = best.find(row.itemInfoID);
      all.push_back(owned == best.end() ? notOwned(row.itemInfoID) : owned->second);
    }
  }
  std::ranges::stable_sort(all, [](const CharacterPtr& a, const CharacterPtr& b) {
    return std::pair(-a->_star(), a->iteminfo_char_ID()) < std::pair(-b->_star(), b->iteminfo_char_ID());
  });
  return all;
}

Plays plays(int64_t now) {
  const MinigameSetting& setting = *tables()._minigameSetting;
  const int64_t missing = miniGames().userMiniGameInfo.chargePlayTime - now,
                each = setting.chargePlayCountTime;
  if (missing < 1 || each < 1) return {setting.maxPlayCount, setting.maxPlayCount};
  const int64_t left = setting.maxPlayCount - (missing + each - 1) / each;
  return {int32_t(std::max<int64_t>(left, 0)), setting.maxPlayCount, true, missing % each};
}

}  // namespace minigames
