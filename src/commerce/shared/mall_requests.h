// Purchases that are paid in the game's own money. Their replies change the account whatever screen is shown;
// screens hear them afterwards, or listen to `accountUpdates().mallChanged`.
#pragma once

#include <string_view>

#include "core/game_state.h"
#include "data/records/user_items.h"
#include "net/game/wire.h"

struct Purchases {
  void comes(const USER_ITEM_OTHER& item);  // to be called before the inventory takes the item

  // For items with a count, replies tell only the new total. This is what the last purchase has added.
  USER_ITEM_OTHER lastGain;
};

namespace NetworkProcess {

// --- the shop
net::Sent Send_CG_BUY_ITEM(int32_t productID);
net::Sent Send_CG_BUY_ITEM_PACKAGE(int32_t productID);
// Sends nothing for a name that does not fit.
net::Sent Send_CG_BUY_ITEM_CHANGE_NICKNAME(int32_t productID, int64_t userItemSeq, std::string_view nickName);

// --- the malls
net::Sent Send_CG_BUY_VEY_MALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_BUY_MILEAGE_OLDMALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_BUY_MILEAGE_MALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_BUY_TOPAZ_MALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_BUY_WALLET_MALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_BUY_BANNER_MALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_BUY_RECOMMEND_MALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_BUY_GACHA_MALL(int64_t mallSeq, int32_t productID, int32_t ticketID, int32_t ticketCount);
net::Sent Send_CG_BUY_GIFT_MALL();
net::Sent Send_CG_BUY_BRICK_MALL(int64_t mallSeq, int32_t productID);
net::Sent Send_CG_USE_VIP_PRIVILEGE(int32_t useVipPrivilegeType);
net::Sent Send_CG_REFRESH_POWDER_MALL(bool isDayPassed);
net::Sent Send_CG_BUY_SLOT_POWDER_MALL(int32_t slotIndex);
net::Sent Send_CG_BUY_ITEM_POWDER_MALL(int32_t slotIndex, int32_t probIndex, int32_t itemIndex);

}  // namespace NetworkProcess
