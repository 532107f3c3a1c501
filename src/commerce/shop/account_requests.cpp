/*
 * Fills one message per function from the arguments, sends it and hands the caller the result of
 * that send; no reply is handled here. The two functions that end an offer do more, since they
 * also see to the player's list of offers.
 */
#include "commerce/shop/account_requests.h"

#include "items/owned/popup_stores.h"
#include "net/messages/offers.h"
#include "net/messages/play_boxes.h"
#include "net/messages/shop.h"
#include "net/messages/story.h"

namespace NetworkProcess {

net::Sent Send_CG_USER_ENABLE_POPUPSTORE(int32_t popupstoreID) {
  return net::send(P_CG_USER_ENABLE_POPUPSTORE{.popupstoreID = popupstoreID});
}

net::Sent Send_CG_USER_DISABLE_POPUPSTORE(int32_t popupstoreID) {
  // The entry is dropped before the request goes out, so this step doesn't depend on how the send
  // turns out.
  popupStores().DelPopupStoreInfo(popupstoreID);
  return net::send(P_CG_USER_DISABLE_POPUPSTORE{.popupstoreID = popupstoreID});
}

net::Sent Send_CG_USER_DISABLE_SMART_POPUPSTORE(int32_t popupstoreID) {
  const net::Sent sent = net::send(P_CG_USER_DISABLE_SMART_POPUPSTORE{.popupstoreID = popupstoreID});
  // Asked for after the offer was ended, so that the request for the list follows the change. The
  // caller gets the result of the first send; that of this one is dropped.
  Send_CG_USER_SMART_POPUPSTORE_LIST();
  return sent;
}

net::Sent Send_CG_INIT_START_PACKAGE_POPUP() { return net::send(P_CG_INIT_START_PACKAGE_POPUP()); }
net::Sent Send_CG_USE_VEY_RECOVERY() { return net::send(P_CG_USE_VEY_RECOVERY()); }

net::Sent Send_CG_USE_TUTORIAL(int32_t tutorialIndex, int32_t tutorialState, int64_t userItemSeq_DiceDust,
                               int32_t iteminfoID_Dice, int64_t userItemSeq_Character,
                               int64_t userItemSeq_Goods) {
  // The parameters come in another order than the fields, and three of them are int64_t, so a
  // swapped pair would still compile. Naming the fields keeps each value in its place.
  return net::send(P_CG_USE_TUTORIAL{.tutorialIndex = tutorialIndex,
                                     .state = tutorialState,
                                     .userItemSeq_character = userItemSeq_Character,
                                     .userItemSeq_DiceDust = userItemSeq_DiceDust,
                                     .userItemSeq_Goods = userItemSeq_Goods,
                                     .iteminfoID_Dice = iteminfoID_Dice});
}

net::Sent Send_CG_USE_TIMEBOX(int64_t userItemOther_Seq) {
  return net::send(P_CG_USE_TIMEBOX{.userItemOther_seq = userItemOther_Seq});
}
net::Sent Send_CG_REWARD_TIMEBOX(int32_t slotNo) { return net::send(P_CG_REWARD_TIMEBOX{.slotNo = slotNo}); }
net::Sent Send_CG_USE_GIFTPOINT_TIMEBOX() { return net::send(P_CG_USE_GIFTPOINT_TIMEBOX()); }

}  // namespace NetworkProcess
