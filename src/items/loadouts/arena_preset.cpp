#include "items/loadouts/arena_preset.h"

#include "app/interleague_manager.h"
#include "core/item_terms.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/loadouts/loadout_item.h"
#include "rules/level_locks.h"

using enum Define::ITEM_TYPE::Type;

namespace {

bool isLent(int32_t itemType, int32_t id) {
  return std::ranges::any_of(tables().MatchUpArenaList, [&](const MATCHUP_ARENA_ITEM_INFO& row) {
    return row._itemType == itemType && row._itemId == id;
  });
}

// Equipment and cards can be given for a time. After it the player keeps them, but they can't join any more.
bool hasRunOut(const LoadoutItem& item) {
  const auto goods = item.goods();
  const auto card = item.card();
  return (goods && isTermOver(goods->_userItemGoods.limittime)) || (card && isTermOver(card->limittime()));
}

void keep(int32_t itemType, int64_t& seq, int32_t& id) {
  const LoadoutItem item{itemType, seq, id};
  const bool isThere = item.isThere() && !hasRunOut(item) && (seq > 0 || isLent(itemType, id));
  if (!isThere && (seq > 0 || id > 0)) seq = id = 0;
}

}  // namespace

void dropLost(USER_MATCHUP_ARENA_EQUIP_INFO& loadout) {
  keep(ITEM_TYPE_CHARACTER, loadout.characterSeq, loadout.characterID);
  keep(ITEM_TYPE_DICE, loadout.diceSeq, loadout.diceID);
  for (size_t slot = 0; slot < loadout.skillcardSeq.size(); ++slot)
    keep(ITEM_TYPE_SKILLCARD, loadout.skillcardSeq[slot], loadout.skillcardID[slot]);
  for (size_t slot = 0; slot < loadout.goodsSeq.size(); ++slot)
    keep(ITEM_TYPE_GOODS, loadout.goodsSeq[slot], loadout.goodsID[slot]);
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
