// Which pop-up store offer the player sees on entering a screen, and how one opens.
//
// Of the offers of the first kind (IAP_POPUP_STORE_INFO) the client itself chooses. Those of the second kind
// (POPUP_STORE_INFO) are switched on at the server, each once; its answer opens their guide.
#pragma once

#include "app/account_saved.h"
#include "core/game_state.h"
#include "data/records/rows_popup_store.h"

struct IAP_PACKAGE_INFO;
struct SHOP_PACKAGE_INFO;

struct PendingOffer {
  // An offer whose guide the lobby shows, which then resets this: one that the server has chosen, or that
  // came while no guide could open.
  int32_t _popupStoreID = -1;
};
inline PendingOffer& pendingOffer() { return gameState<PendingOffer>(); }

namespace IapPopupStoreHelper {

// By storeInfoID: until when an offer stays away that was closed, and one that was bought.
inline const AccountSaved<int32_t> closedUntil{"{account}_IAP_POPUP_STORE_VIEW_REMAIN_TIME_"},
    boughtUntil{"{account}_IAP_POPUP_STORE_BUY_REMAIN_TIME_"};

// --- chosen here; `appearCondition` is an IAP_POPUP_STORE_APPEAR_CONDITION
bool ShowPopupStore(int32_t appearCondition);     // the first that fits the player, if there is any
int32_t GetStoreInfoID(int32_t appearCondition);  // -1 for none
bool ShowPopupStoreByStoreID(int32_t storeID);
std::vector<const IAP_POPUP_STORE_INFO*> GetAllPackageForAppleReview();

// --- switched on at the server
enum CHECK_TYPE { ENTER_SCENE, SHOW_POPUP };
bool ShowPopup(CHECK_TYPE checkType);  // at most one at a time
bool IsClientId(int32_t id);
// The offers that this account has switched on or seen on this device.
std::vector<int32_t> GetPopupStoreShownIndex();
void SavePopupstoreShownIndex(int32_t id);

// --- the guide, POPUP_STORE_GUIDE
void ShowPopupStoreGuide(int32_t storeID, bool isByMailBox, bool isSmartPopup);
void ShowPopupStoreSmart(int32_t storeID, bool isByMailBox);

}  // namespace IapPopupStoreHelper

// --- what the popups are opened with

struct PopupStoreArg {  // IAP_POPUP_STORE; one of the two packages is set
  const IAP_POPUP_STORE_INFO* _storeInfo = nullptr;
  const IAP_PACKAGE_INFO* _packageInfo = nullptr;
  const SHOP_PACKAGE_INFO* _shopPackageInfo = nullptr;
};
struct PopupStoreGuideArg {  // POPUP_STORE_GUIDE
  int32_t storId = -1;
  bool isSmartPopup = false;
};
// URGENCY_POPUP_STORE takes a std::vector<URGENCY_POPUP_STORE>.
