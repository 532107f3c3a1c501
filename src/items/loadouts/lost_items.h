// Loadouts are stored for long, and what they name may be sold or used up meanwhile, or its time runs out.
#pragma once

#include "core/item_terms.h"
#include "items/owned/inventory.h"

// Empties the places whose items the player no longer has, or keeps although their time has run out.
template <class Loadout>
void dropLost(Loadout& loadout) {
  const Inventory& owned = inventory();
  const auto keep = [](int64_t& seq, bool isThere) {
    if (seq > 0 && !isThere) seq = 0;
  };
  keep(loadout.characterSeq, owned.GetCharacter(loadout.characterSeq, false) != nullptr);
  keep(loadout.diceSeq, owned.GetDiceBySeq(loadout.diceSeq) != nullptr);
  for (int64_t& seq : loadout.skillcardSeq) {
    const auto card = owned.GetSkillCard(seq);
    keep(seq, card && !isTermOver(card->limittime()));
  }
  for (int64_t& seq : loadout.goodsSeq) {
    const auto goods = owned.GetGoods(seq);
    keep(seq, goods && !isTermOver(goods->_userItemGoods.limittime));
  }
}
