// What the player is told of changes to the account.
#include "app/all_mall.h"
#include "app/game_global.h"
#include "engine/log.h"
#include "items/bonus_toasts.h"
#include "items/owned/account_updates.h"
#include "ui/popup_manager.h"

namespace NetworkProcess {

void ShowToastBuyProductWithReward() {
  const auto bonuses = allMall().bonusesOf(accountUpdates()._prodcutWithRewardType, 0,
                                           accountUpdates()._productID_For_productWithReward);
  if (!bonuses.empty()) showBonusToasts(bonuses.front());
}

void showListIsIncomplete() { PopupManager::ShowToastID("owned_list_incomplete"); }

}  // namespace NetworkProcess
