// What many replies carry beside their own matter: the wallet, privileges, charges, changed items.
#pragma once

#include <span>

#include "app/holdings.h"
#include "engine/event.h"

// Open screens that show these listen here.
struct AccountUpdates {
  engine::Event<> mailReceived;
  engine::Event<int32_t, int32_t> mallChanged;  // passes the product, and the reward of its mileage
};
inline AccountUpdates& accountUpdates() { return gameState<AccountUpdates>(); }

namespace NetworkProcess {

// Called by itself for each message that tells the wallet. Stores all but the mileage of mixing, and publishes
// EVENT_BASE_HUD_UPDATE.
void ReceiveWallet(const WALLET_INFO& getWallet, int32_t messageId = 0);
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
void ShowToastBuyProductWithReward(int32_t productType, int32_t productID);  // names its bonus
void showListIsIncomplete();

}  // namespace NetworkProcess
