// What the player can pay and can still hold, how many guild matches they have left, and the levels that their
// experience amounts to. Item types are those of Define::ITEM_TYPE. items/wallet_checks.h also tells the player.
#pragma once

#include <cstdint>
#include <optional>

#include "app/user_charges.h"
#include "data/records/kinds.h"

struct FREE_CHARGE_LEVEL_INFO;

// The keys of the text that says what is full, and of its one argument; null for none.
struct NoRoom {
  const char* text = nullptr;
  const char* what = nullptr;
};
std::optional<NoRoom> whyNoRoom(ItemKind itemType, int64_t receiveVal, int32_t itemID = -1);

namespace util {

bool CheckWalletCost(ItemKind itemType, int64_t value);  // whether the player has as much
int64_t GetWalletCount(ItemKind itemType);               // 0 for what is no currency
bool IsWalletType(ItemKind itemType);

// A limit of the UIDefine table, which counts hundreds of millions.
bool hasLessVeyThan(int32_t limit);
int64_t GetRecoverableVey();
// What players of this level have to keep, and what they are given below that. All 0 for a level that the table
// lacks.
const FREE_CHARGE_LEVEL_INFO& veyLimits();

Recharge guildMatches();  // that the player can still play
int32_t GetGuildStaminaCount();

// Experience below the first level counts as the first.
int32_t GetUserMaxLevel();
int32_t GetUserLevel(int64_t exp);
int32_t GetUserGamblerMaxLevel();
int32_t GetUserGamblerLevel(int64_t exp);

}  // namespace util
