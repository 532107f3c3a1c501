// The guild's dispatches. Each goes to one of five slots, and while it is under way the members send supplies.
// What a dispatch costs and who may decide about it is checked here.
#pragma once

#include <cstdint>

#include "data/records/define.h"
#include "data/records/guild_records.h"
#include "rules/refusal.h"

struct GUILD_DISPATCH_REWARD;

namespace dispatches {

inline constexpr int32_t randomSlot = Define::GUILD_DISPATCH_RANDOM_REWARD_GROUP;

bool isUnderWay();                                      // sent, or on its visit
const GUILD_DISPATCH_REWARD_INFO* slot(int32_t index);  // null for one that the server has not told of
// Of the dispatch; when it is over, still of that one. The player's part is null for who gave nothing.
const GUILD_DISPATCH_REWARD_INFO* chosenSlot();
const GUILD_DISPATCH_USER_INFO* ownPart();
const GUILD_DISPATCH_REWARD* rewardOf(const GUILD_DISPATCH_REWARD_INFO& slot);  // null: unknown, and logged
// Another admin may have sent the guild out or changed the reward since the player has read of it.
Refusal whyOutdated(const GUILD_DISPATCH_REWARD_INFO& shown);
int64_t changesLeft();
int64_t mostChanges();

}  // namespace dispatches

namespace util {

// What these refuse, they tell the player.
bool CheckGuildCommonCoin(int32_t price);
bool CheckGuildDispatchChangeCoin(int32_t price, int32_t slotIndex);  // in silence for an unknown slot
bool CheckGuildUserCoin(int32_t price, bool isToast);                 // in silence without `isToast`
bool CheckGuildAdmin();

}  // namespace util
