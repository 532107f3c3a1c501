// The four teams of owned items that the player keeps ready for guild raids, and what a raid lets in.
#pragma once

#include <array>
#include <vector>

#include "data/records/kinds.h"
#include "data/records/mode_presets.h"
#include "data/records/user_equip.h"

class Goods;
struct GUILD_RAID_BOSS_INFO;

namespace raid {

using Team = USER_GUILD_RAID_EQUIP_INFO;
constexpr int32_t teamCount = 4;
// The first slots for goods; each of the others belongs to one of them.
constexpr int32_t mainGoods = USER_EQUIP_ITEM_GOODS::SUB_SLOT_1;

const GUILD_RAID_BOSS_INFO* currentBoss();  // none without a raid

// --- teams, by their number from 1
Team serverTeam(int32_t number);  // without lost items; an empty one while the server has told of none
Team emptyTeam(int32_t number);   // its lower slots are locked as far as the player hasn't opened them
void openSlots(Team& team);       // unlocks the slots that the player has opened since the team was made
bool isAnyComplete(const std::array<Team, teamCount>& teams);

int32_t chosenTeam(int32_t bossId);  // that fights this boss
void chooseTeam(int32_t bossId, int32_t number);

// --- items, by serial number; `itemType` is a Define::ITEM_TYPE
std::vector<int64_t> offers(const Team& team, ItemKind itemType);  // what may join it, the best first
std::vector<int64_t> offersToLend(ItemKind itemType);              // goods or skill cards
void fillUp(Team& team);                                           // with the best; goods are never filled in

// Whether raids take such equipment, owned or lent: it can be worn, and neither a date nor a count of matches
// ends it. Any count from 0 on is refused, also those that `Goods::IsTrialTime` doesn't take for one.
bool admits(const Goods& goods);

// Asks for what the guild's members lend each other.
engine::Answer<bool> loadLentItems();

// Whether the team wears goods of this type, or with `countsGroups` of one that excludes it.
bool wears(const Team& team, int32_t goodsType, bool countsGroups);
bool isBanned(ItemKind itemType, int32_t kind);  // a type of goods or skill cards

}  // namespace raid
