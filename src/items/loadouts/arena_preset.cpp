#include "items/loadouts/arena_preset.h"

#include "app/interleague_manager.h"
#include "items/loadouts/loadout_item.h"
#include "rules/level_locks.h"

using enum Define::ITEM_TYPE::Type;

bool isComplete(const USER_MATCHUP_ARENA_EQUIP_INFO& loadout) {
  for (size_t slot = 0; slot < loadout.skillcardSeq.size(); ++slot) {
    const LoadoutItem card{ITEM_TYPE_SKILLCARD, loadout.skillcardSeq[slot], loadout.skillcardID[slot]};
    if (!card.isThere()) return false;
  }
  // Equipment may be missing, but no match is found with a piece that was sold.
  for (size_t slot = 0; slot < loadout.goodsSeq.size(); ++slot) {
    const LoadoutItem piece{ITEM_TYPE_GOODS, loadout.goodsSeq[slot], loadout.goodsID[slot]};
    if (piece.seq > 0 && !piece.isThere()) return false;
  }
  const LoadoutItem character{ITEM_TYPE_CHARACTER, loadout.characterSeq, loadout.characterID};
  const LoadoutItem dice{ITEM_TYPE_DICE, loadout.diceSeq, loadout.diceID};
  return character.isThere() && dice.isThere();
}

bool util::CheckMatchUpArenaPreset() {
  const InterleagueManager& war = InterleagueManager::instance();
  return !IsEnableWar() || !war.isArena() ||
         (war.UserMatchUpEquipInfo && isComplete(*war.UserMatchUpEquipInfo));
}
