#include "data/records/mode_presets.h"

#include <algorithm>

bool USER_GUILD_RAID_EQUIP_INFO::IsValidate() const {
  return characterSeq >= 1 && diceSeq >= 1 &&
         std::all_of(skillcardSeq.begin(), skillcardSeq.end(), [](int64_t seq) { return seq >= 1; });
}

bool USER_GUILD_RAID_EQUIP_INFO::IsEqual(const USER_GUILD_RAID_EQUIP_INFO& other) const {
  return characterSeq == other.characterSeq && diceSeq == other.diceSeq &&
         skillcardSeq == other.skillcardSeq && goodsSeq == other.goodsSeq;
}

bool USER_MATCHUP_ARENA_EQUIP_INFO::IsValid() const {
  for (size_t i = 0; i < skillcardSeq.size(); ++i)
    if (skillcardSeq[i] < 1 && skillcardID[i] < 1) return false;
  return (diceSeq >= 1 || diceID >= 1) && (characterSeq >= 1 || characterID >= 1);
}

void USER_HARDCORE_INFO::Clear() {
  const USER_HARDCORE_INFO old = std::exchange(*this, {});
  ticketed = old.ticketed;
  skillcardSlotEnchant = old.skillcardSlotEnchant;
  goodsSlotEnchant = old.goodsSlotEnchant;
  characterSlotEnchant = old.characterSlotEnchant;
  diceSlotEnchant = old.diceSlotEnchant;
}
