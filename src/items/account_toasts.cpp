// What the player is told of changes to the account.
#include "app/all_mall.h"
#include "items/bonus_toasts.h"
#include "items/owned/account_updates.h"
#include "ui/popup_manager.h"

namespace NetworkProcess {

void ShowToastBuyProductWithReward(int32_t productType, int32_t productID) {
  const AllMall::Bonus bonus = allMall().GetBonusInfo(productType, productID);
  if (bonus.bonusInfo) showBonusToasts(*bonus.bonusInfo);
}

void showListIsIncomplete() { PopupManager::ShowToastID("owned_list_incomplete"); }

}  // namespace NetworkProcess
