// Requests about offers, charges and privileges. Their replies are stored whatever screen is shown.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

// --- offers
net::Sent Send_CG_USER_ENABLE_POPUPSTORE(int32_t popupstoreID);
// These two end an offer. The first also removes it from the player's list, the second asks for what is left.
net::Sent Send_CG_USER_DISABLE_POPUPSTORE(int32_t popupstoreID);
net::Sent Send_CG_USER_DISABLE_SMART_POPUPSTORE(int32_t popupstoreID);
net::Sent Send_CG_INIT_START_PACKAGE_POPUP();

// --- charges and privileges
net::Sent Send_CG_USE_VEY_RECOVERY();
net::Sent Send_CG_USE_TUTORIAL(int32_t tutorialIndex, int32_t tutorialState, int64_t userItemSeq_DiceDust,
                               int32_t iteminfoID_Dice, int64_t userItemSeq_Character,
                               int64_t userItemSeq_Goods);

// --- time boxes
net::Sent Send_CG_USE_TIMEBOX(int64_t userItemOther_Seq);
net::Sent Send_CG_REWARD_TIMEBOX(int32_t slotNo);
net::Sent Send_CG_USE_GIFTPOINT_TIMEBOX();

}  // namespace NetworkProcess
