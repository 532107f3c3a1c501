// What many replies carry beside their own matter: the wallet, privileges, missions, changed items.
#pragma once

#include <span>

#include "app/holdings.h"
#include "data/records/mission_records.h"
#include "engine/event.h"

// Open screens that show these listen here.
struct AccountUpdates {
  engine::Event<WALLET_INFO> walletReceived;  // passes the wallet as it was before the update
  engine::Event<> mailReceived;
  engine::Event<int32_t, int32_t> mallChanged;  // passes the product, and the reward of its mileage

  // The purchase whose bonus is still to be announced.
  int32_t _productWithRewardType = 0;
  int32_t _productID_For_productWithReward = 0;
};
inline AccountUpdates& accountUpdates() { return gameState<AccountUpdates>(); }

namespace NetworkProcess {

// Stores all but the mileage of mixing. For `checkSpot` see spending_watch.h.
void ReceiveWallet(const WALLET_INFO& getWallet, bool checkSpot = true);
void ReceiveOtherItem(const USER_ITEM_OTHER& item);  // marks a new decoration
void ReceivePrivilege(const USER_PRIVILEGE_INFO& info);
inline void ReceiveUserChargeInfo(const USER_CHARGE_INFO& info) { holdings().userChargeInfo = info; }
inline void ReceiveUserPowderMallInfo(const USER_POWDER_MALL_INFO& info) {
  holdings().userPowderMallInfo = info;
}
inline void ReceiveMail() { accountUpdates().mailReceived(); }
inline void ProcessMallData(int32_t productID, int32_t mileageRewardID) {
  accountUpdates().mallChanged(productID, mileageRewardID);
}

// Where the item is equipped, the copy there follows.
void UpdateEquipInfo(const USER_ITEM_GOODS& goods);
void UpdateEquipInfo(const USER_ITEM_SKILL& card);
void UpdateEquipInfo(const USER_ITEM_DICE& dice);
void UpdateEquipInfo(const USER_ITEM_CHARACTER& character);

// --- shown by items/account_toasts.cpp and items/luxury_toast.cpp
void OpenToastLuxury(const WALLET_INFO& oldWalletInfo);
void ShowToastBuyProductWithReward();
void showListIsIncomplete();

}  // namespace NetworkProcess
