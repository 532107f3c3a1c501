// Whether an owned item may be sold, changed or used up: tournaments and guild raids hold some of them.
#pragma once

#include "data/records/user_equip.h"
#include "data/records/user_items.h"

namespace ExtensionDefine {

bool IsBanLockTeamTagPreset(TournamentItem::EItem itemType, int64_t seq);
bool IsBanLock(TournamentItem::EItem itemType, int64_t seq);
bool IsRaidBan(TournamentItem::EItem itemType, int64_t seq);

constexpr TournamentItem::EItem tournamentItem(const USER_ITEM_CHARACTER&) {
  return TournamentItem::Character;
}
constexpr TournamentItem::EItem tournamentItem(const USER_ITEM_DICE&) { return TournamentItem::Dice; }
constexpr TournamentItem::EItem tournamentItem(const USER_ITEM_SKILL&) { return TournamentItem::SkillCard; }
constexpr TournamentItem::EItem tournamentItem(const USER_ITEM_GOODS&) { return TournamentItem::Goods; }

template <class Item>
bool IsBanLock(const Item& userItem) {
  return IsBanLock(tournamentItem(userItem), userItem.seq);
}
template <class Item>
bool IsRaidBan(const Item& userItem) {
  return IsRaidBan(tournamentItem(userItem), userItem.seq);
}

// An edition bears the name tag of a player.
inline bool IsEdition(const USER_ITEM_GOODS& goods) { return goods.nameTagID > 0; }
inline bool IsEdition(const USER_ITEM_SKILL& skill) { return skill.nameTagID > 0; }

}  // namespace ExtensionDefine
