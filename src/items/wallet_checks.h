// Before a request: whether the player can pay and can hold what would come. Each tells them why not.
// `CheckWallet` comes last: it offers to buy the money, which nobody should for what they can't have.
//   if (!util::CanReceiveItem(type, count) || !util::CheckWallet(ITEM_TYPE_GOLD, price)) co_return;
#pragma once

#include "core/game_state.h"
#include "data/records/kinds.h"
#include "items/owned/wallet_rules.h"

struct PopupInfo;

// Where a player who lacked money came from, for the shop to lead back to.
struct LackProperty {
  enum Sequence { NONE, VEY_RECOVERY };
  Sequence _lackPropertyPreviousSequence = NONE;
};

namespace util {

bool CanReceiveItem(ItemKind itemType, int64_t receiveVal, bool showMessage = true, int32_t itemID = -1);
bool CanBuyShopItem(ItemKind itemType, int64_t receiveVal);                  // gold only
bool CheckWallet(ItemKind itemType, int64_t value, bool isRizoduv = false);  // silent in the match
void SetLackPropertyPreviousSequence(const PopupInfo& popupInfo);
inline bool IsOneStoreQA() { return false; }

}  // namespace util
