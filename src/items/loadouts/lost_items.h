// Loadouts are stored for long, and what they name may be sold or used up meanwhile.
#pragma once

#include "items/owned/inventory.h"

// Empties the places whose items the player no longer has.
template <class Loadout>
void dropLost(Loadout& loadout) {
  const Inventory& owned = inventory();
  const auto keep = [](int64_t& seq, bool isOwned) {
    if (seq > 0 && !isOwned) seq = 0;
  };
  keep(loadout.characterSeq, owned.GetCharacter(loadout.characterSeq, false) != nullptr);
  keep(loadout.diceSeq, owned.GetDiceBySeq(loadout.diceSeq) != nullptr);
  for (int64_t& seq : loadout.skillcardSeq) keep(seq, owned.HasSkillCard(seq));
  for (int64_t& seq : loadout.goodsSeq) keep(seq, owned.GetGoods(seq) != nullptr);
}
