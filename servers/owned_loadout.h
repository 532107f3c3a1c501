// Loadouts that name owned items by their serial numbers, as several modes keep them: `characterSeq`, `diceSeq`,
// `skillcardSeq` and `goodsSeq`. A number below 1 leaves its place empty.
#pragma once

#include "servers/trade.h"

namespace servers {

template <class Loadout>
bool ownsAll(Player& player, const Loadout& loadout) {
  const Belongings& own = player.state<Belongings>();
  const auto areOwned = [](const auto& items, const auto& seqs) {
    return std::ranges::all_of(seqs, [&](int64_t seq) { return seq < 1 || findOwned(items, seq); });
  };
  return areOwned(own.characters, std::array{loadout.characterSeq}) &&
         areOwned(own.dice, std::array{loadout.diceSeq}) && areOwned(own.skillCards, loadout.skillcardSeq) &&
         areOwned(own.goods, loadout.goodsSeq);
}

// The items themselves, to play a match with.
template <class Loadout>
USER_EQUIP_INFO ownedEquipment(Player& player, const Loadout& loadout) {
  const Belongings& own = player.state<Belongings>();
  const auto put = [](auto& place, const auto* item) {
    if (item) place = *item;
  };
  USER_EQUIP_INFO equip;
  put(equip.character, findOwned(own.characters, loadout.characterSeq));
  put(equip.dice, findOwned(own.dice, loadout.diceSeq));
  for (size_t i = 0; i < loadout.skillcardSeq.size(); ++i)
    put(equip.skillList.skillList[i], findOwned(own.skillCards, loadout.skillcardSeq[i]));
  for (size_t i = 0; i < loadout.goodsSeq.size(); ++i)
    put(equip.goodsList.goodsList[i], findOwned(own.goods, loadout.goodsSeq[i]));
  return equip;
}

// Puts the deck's cards in place of the equipped ones.
void takeDeck(Player& player, int32_t index, USER_EQUIP_INFO& equip);

}  // namespace servers
