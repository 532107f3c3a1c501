#include "match/core/character_change.h"

#include "data/records/user_equip.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"

const USER_ITEM_CHARACTER* substituteAt(const Player& player, int32_t place) {
  const auto& substitutes = player.EquipInfo().characterSub;
  const bool isTaken = place >= 0 && place < std::ssize(substitutes) && substitutes[place].seq > 0;
  return isTaken ? &substitutes[place] : nullptr;
}

void takeSubstitute(ingame_main& main, Player& player, int32_t place) {
  if (!substituteAt(player, place)) return;
  USER_EQUIP_INFO& worn = player.EquipInfo();
  worn.character = worn.characterSub.at(place);
  worn.masteryCharacter = worn.masteryCharacterSub.at(place);
  if (main.IsLocalPlayer(player.PlayerID())) takeCharacterSkill(main, player);
}
