// What the player is told of changes to the account.
#include "app/game_global.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "ui/popup_manager.h"

namespace NetworkProcess {

void OpenToastLuxury(const WALLET_INFO& oldWalletInfo) {
  if (oldWalletInfo.mileage_value == GameGlobal::Instance().WalletInfo.mileage_value) return;
  // An open one is refreshed; else ShowToastLuxury for 3.5 s, from the old mileage to the new.
  engine::notBuilt("POPUP_common_toast_luxury");
}

void ShowToastBuyProductWithReward() {
  // Of the product in accountUpdates(): a queued "MISSION_BUY_PRODUCT_WITH_REWARD_TOAST_MSG" for each reward.
  engine::notBuilt("AllMall.GetBonusInfoList");
}

void showListIsIncomplete() { PopupManager::ShowToastID("owned_list_incomplete"); }

}  // namespace NetworkProcess
