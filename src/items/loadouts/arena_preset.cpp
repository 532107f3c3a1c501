#include "items/loadouts/arena_preset.h"

#include "app/interleague_manager.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/loadouts/loadout_item.h"
#include "items/loadouts/lost_items.h"
#include "rules/level_locks.h"

using enum Define::ITEM_TYPE::Type;

namespace {

bool isLent(int32_t itemType, int32_t id) {
  return LoadoutItem{itemType, 0, id}.isThere() &&
         std::ranges::any_of(tables().MatchUpArenaList, [&](const MATCHUP_ARENA_ITEM_INFO& row) {
           return row._itemType == itemType && row._itemId == id;
         });
}

}  // namespace

void dropLost(USER_MATCHUP_ARENA_EQUIP_INFO& loadout) {
  dropLost<USER_MATCHUP_ARENA_EQUIP_INFO>(loadout);  // of the player's own items
  const auto keep = [](int32_t itemType, int32_t& id) {
    if (id > 0 && !isLent(itemType, id)) id = 0;
  };
  keep(ITEM_TYPE_CHARACTER, loadout.characterID);
  keep(ITEM_TYPE_DICE, loadout.diceID);
  for (int32_t& id : loadout.skillcardID) keep(ITEM_TYPE_SKILLCARD, id);
  for (int32_t& id : loadout.goodsID) keep(ITEM_TYPE_GOODS, id);
}

// Equipment may be missing, but no match is found with a piece that is gone.
bool isComplete(const USER_MATCHUP_ARENA_EQUIP_INFO& loadout) {
  USER_MATCHUP_ARENA_EQUIP_INFO kept = loadout;
  dropLost(kept);
  return kept.IsValid() && kept.goodsSeq == loadout.goodsSeq && kept.goodsID == loadout.goodsID;
}

bool util::CheckMatchUpArenaPreset() {
  const InterleagueManager& war = InterleagueManager::instance();
  return !IsEnableWar() || !war.isArena() ||
         (war.UserMatchUpEquipInfo && isComplete(*war.UserMatchUpEquipInfo));
}
