#include "servers/owned_loadout.h"

namespace servers {

void takeDeck(Player& player, int32_t index, USER_EQUIP_INFO& equip) {
  const auto& deck = player.decks.seq_list.at(index);
  for (size_t slot = 0; slot < deck.size(); ++slot) {
    const USER_ITEM_SKILL* card = findOwned(player.state<Belongings>().skillCards, deck[slot]);
    equip.skillList.skillList[slot] = card ? *card : USER_ITEM_SKILL();
  }
}

}  // namespace servers
