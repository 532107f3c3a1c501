// Packages that the platform's store sells for money (docs/purchases.md), and when they are offered.
//
//   util::BuyIAPPackage(*tables().iapPackageMap.find(productID));
//
// asks whether it can still be bought, lets the store take the money, has it delivered and tells the player.
// It asks no question of its own. Open screens hear of the delivery as a P_GC_UPDATE_IAP_INFO.
#pragma once

#include <array>

#include "app/account_saved.h"
#include "data/records/mall_records.h"
#include "data/records/membership_records.h"
#include "data/records/rows_shop.h"
#include "data/records/web_mall.h"
#include "engine/component.h"
#include "rules/refusal.h"

namespace util {

// --- buying. A `duelistPass` is a pass kind, as GetDuelistType answers it.
void BuyIAPPackage(const IAP_PACKAGE_INFO& package, int32_t levelUpPackage = -1, int32_t duelistPass = -1,
                   int32_t boxGacha = -1);
void BuyIAPPackage_Escalation(const IAP_PACKAGE_INFO& package, int32_t group, int32_t groupSeq);
void OnClick_Special();  // this and the next one ask the player first
void OnClick_Premium(const USER_DUELIST_INFO& userDuelistInfo);

// Whether a starter package or one of the month's can still be bought. The month's count only once the server
// has told which of them the player has.
bool HasBannerMallItem();

int32_t GetDuelistType();                                          // the type of the special pass
int32_t GetDuelistType(const USER_DUELIST_INFO& userDuelistInfo);  // the type of the premium pass

}  // namespace util

// Packages with popups of their own, which nothing in the game opens. A `limitTime` of -1 means that the player
// has opened the popup.
namespace IapPackageHelper {
inline const AccountSaved<int32_t> monthlyHiddenUntil{"{account}_LimitIapPackage"};
const IAP_PACKAGE_CONDITION* GetLimitMonthlyPackageCondition();
void ShowPackagePopup(const IAP_PACKAGE_CONDITION* packageCondition, int64_t limitTime);
void ShowPopupIapPackages(const IAP_PACKAGE_CONDITION* packageCondition, int64_t limitTime);
void ShowPackagePopup_InAppLimitMonthly(bool isShowForce);
std::vector<const IAP_PACKAGE_CONDITION*> GetAvailableIapPackage();
bool IsAbleLimitInAppPackageLobbyDisplay();

struct MonthPackage {
  int32_t productID = 0;
  bool isBought = false;  // each is sold once
};
std::array<MonthPackage, 3> packagesOf(const MONTHLY_LIMITED_PACKAGE& month);  // the smallest first
}  // namespace IapPackageHelper

// The two packages of which every player may buy one each. The banner mall sells them; nothing in the game opens their
// own popup. A type is a UIDefine::START_PACKAGE_TYPE.
namespace IapStartPackageHelper {
const IAP_PACKAGE_INFO* GetIapPackageInfo(int32_t startPackageType);
void ShowStartPackagePopup(bool isShowForce);
bool IsConditionSatisfied();
bool CanBuy();
const IAP_START_PACKAGE_INFO* GetPackageForShopItem();
const IAP_START_PACKAGE_INFO* GetPackageForShopItemForAppleReview();
}  // namespace IapStartPackageHelper

// --- what the popups are opened with

// PopupType::BANNER_MALL
struct BannerMallArg {
  enum TAB_TYPE : int32_t { NONE = -1, TIME_LIMIT, NO_LIMIT, NEW_COMEBACK, EVENT_SHOP };
  bool _isFirstSpecial = false;
  TAB_TYPE _tabType = NONE;
  int32_t _passType = 0;  // an item type: that pass is chosen first
};
void toSubscriptionMall();  // where the subscription is sold that lets players choose the card of the day
Refusal whyNoOwnCardOfTheDay();  // for players without it; offers to go there

// PopupType::IAP_PACKAGE
struct IapPackageArg {
  const IAP_PACKAGE_CONDITION* _packageCondition = nullptr;
  const IAP_PACKAGE_INFO* _packageInfo = nullptr;
};

// PopupType::IAP_PACKAGE_APPLE_REVIEW: the package with its contents.
struct IapPackageContentsArg {
  const IAP_PACKAGE_INFO* _packageInfo = nullptr;
};
