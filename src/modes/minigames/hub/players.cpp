#include "modes/minigames/hub/players.h"

#include "app/content_records.h"
#include "app/user_charges.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"

namespace minigames {

namespace {

std::map<int32_t, CharacterPtr> bestOwned() {
  std::map<int32_t, CharacterPtr> best;
  for (const auto& [seq, one] : inventory()._characterList) {
    if (!one->isPlayable() || hitPoints(*one) < 1) continue;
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
  const std::map<int32_t, CharacterPtr> best = bestOwned();
  std::vector<CharacterPtr> all;
  for (const auto& [id, one] : best) all.push_back(one);
  if (!onlyOwned)
    for (const ITEM_CHARACTER& row : tables()._itemCharacterMap)
      if (row.equip_flag == EquipFlag::playable && !best.contains(row.itemInfoID))
        all.push_back(notOwned(row.itemInfoID));
  std::ranges::stable_sort(all, [](const CharacterPtr& a, const CharacterPtr& b) {
    return std::pair(-a->_star(), a->iteminfo_char_ID()) < std::pair(-b->_star(), b->iteminfo_char_ID());
  });
  return all;
}

Plays plays(int64_t now) {
  const MinigameSetting& setting = *tables()._minigameSetting;
  const Recharge left = recharge(setting.maxPlayCount, miniGames().userMiniGameInfo.chargePlayTime,
                                 setting.chargePlayCountTime, now);
  return {int32_t(left.count), setting.maxPlayCount, !left.isFull, left.untilNext};
}

}  // namespace minigames
