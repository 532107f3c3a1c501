/*
 * Requests the mail list and queues a toast for the bonus's rewards in their order.
 */
#include "items/bonus_toasts.h"

#include "data/records/web_mall.h"
#include "items/owned/mailbox.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

void showBonusToasts(const PRODUCT_BONUS_INFO& bonus) {
  constexpr float toastSpeed = 2;
  NetworkProcess::Send_CG_USER_MAIL_LIST();  // they come by mail
  for (const REWARD_ITEM_INFO& reward : bonus.bonusReward) {
    // A type of 0 ends the list: with types 3, 0, 5 only the first reward is told.
    if (reward.reward_ItemType == 0) break;
    const std::string what = amountInWords(reward);
    PopupManager::ShowToastQueue("", text::of("MISSION_BUY_PRODUCT_WITH_REWARD_TOAST_MSG", what), toastSpeed);
  }
}
