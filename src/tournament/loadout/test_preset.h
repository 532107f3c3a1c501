// For the tests of loadouts: one that is filled with the best of the player's items.
#pragma once

#include "tournament/loadout/best_items.h"
#include "tournament/loadout/preset.h"

inline constexpr int64_t never = std::numeric_limits<int64_t>::max();

// What `others` hold is left to them.
inline preset::Preset filledPreset(const std::vector<preset::Preset>& others = {}) {
  std::vector<preset::Preset> all = others;
  preset::Preset& one = all.emplace_back();
  const BestItems cards = GetBestSkillCardAutoEquip(never), goods = GetBestGoodsAutoEquip(never);
  for (int64_t& seq : one.skillcardSeq) seq = cards.first(all);
  for (int64_t& seq : one.goodsSeq) seq = goods.first(all);
  one.characterSeq = GetBestCharacter().first(all);
  one.diceSeq = GetBestDice().first(all);
  return one;
}
