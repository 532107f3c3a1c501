#include "match/core/character_change.h"

#include "data/records/user_equip.h"
#include "match/core/player.h"

const USER_ITEM_CHARACTER* substituteAt(const Player& player, int32_t place) {
  const auto& substitutes = player.EquipInfo().characterSub;
  const bool isTaken = place >= 0 && place < std::ssize(substitutes) && substitutes[place].seq > 0;
  return isTaken ? &substitutes[place] : nullptr;
}
