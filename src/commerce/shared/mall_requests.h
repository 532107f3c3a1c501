// Purchases and draws, other than those that the platform's store sells for money. Their replies change the
// account whatever screen is shown; screens hear them afterwards, or listen to
// `accountUpdates().mallChanged`.
#pragma once

#include <string_view>

#include "net/game/wire.h"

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
