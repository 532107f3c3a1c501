#include "commerce/packages/packages.h"

#include "app/account_saved.h"
#include "app/all_mall.h"
#include "app/content_records.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "app/player_status.h"
#include "app/room_events.h"
#include "commerce/billing/billing_controller.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/membership_records.h"
#include "data/records/rows_duelist.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_define.h"
#include "rules/duelist_rules.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/yes_no_dialog.h"

namespace {

const AccountSaved<int32_t> hiddenUntil{"{account}_Package_"},  // by productID
    startersHiddenUntil{"{account}_IAP_START_PACKAGE_TIME"};

// The store's window names the package and, for one of the stores, its price in points.
BillingItemInfo orderOf(const IAP_PACKAGE_INFO& package) {
  BillingItemInfo order{billing::skuOf(package), GetPriceTier_MyCardPoint(package.displayPrice),
                        StringManager::GetDisplayString(package.nameIndex, package.rewardItemInfo)};
  MLog::Log("BuyIAPPackage : " + std::to_string(package.productID) + " " + order.itemName + " " +
            std::to_string(order.myCardPoint));
  return order;
}

// Newcomers buy passes of their own, in the same order.
int32_t forThisPlayer(int32_t kind) {
  constexpr int32_t toNewbies = DUELIST_TYPE::NEWBIE_SPECIAL - DUELIST_TYPE::SPECIAL;
  return util::IsNewbieDuelistPassUser() ? kind + toNewbies : kind;
}

const USER_DUELIST_INFO& ownPass() { return duelistPass().UserDuelistInfo; }

// While the question is open a payment that was held up may bring a pass, or the season may end. Then the player
// is asked anew, as the price may be another one.
void OnClick_DuelistPass(int32_t kind, const char* messageKey, const std::function<void()>& askAnew) {
  const auto* match = data::firstWhere(tables().DuelistPassIDMatchInfos,
                                       [kind](const auto& row) { return row.shopID == kind; });
  const IAP_PACKAGE_INFO* package = match ? tables().iapPackageMap.find(match->productID) : nullptr;
  if (!package) return;
  PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                             .message = text::of(messageKey),
                             .okBtnName = GetPriceTierString(package->displayPrice),
                             .okAction = [=, held = ownPass().id] {
                               if (ownPass().id != held) return askAnew();
                               util::BuyIAPPackage(*package, -1, kind);
                             }});
}

}  // namespace

// --- buying

namespace util {

void BuyIAPPackage(const IAP_PACKAGE_INFO& package, int32_t levelUpPackage, int32_t duelistPass,
                   int32_t boxGacha) {
  BillingItemInfo order = orderOf(package);
  order.levelUpPackage = levelUpPackage;
  order.duelistPass = duelistPass;
  order.boxGacha = boxGacha;
  TesslyBillingController::instance().BuyPackageItem(package.mallSeq, std::move(order));
}

void BuyIAPPackage_Escalation(const IAP_PACKAGE_INFO& package, int32_t group, int32_t groupSeq) {
  MLog::Log("BuyIAPPackage_Escalation group : " + std::to_string(group) +
            ", groupSeq : " + std::to_string(groupSeq));
  TesslyBillingController::instance().BuyPackageItem_Escalation(group, groupSeq, orderOf(package));
}

bool HasBannerMallItem() {
  if (IapStartPackageHelper::CanBuy()) return true;
  const MONTHLY_LIMITED_PACKAGE* month = allMall().GetMonthLimitedInAppPackage();
  return month && allMall().knowsPurchasesOfThisMonth() &&
         !std::ranges::all_of(IapPackageHelper::packagesOf(*month),
                              &IapPackageHelper::MonthPackage::isBought);
}

int32_t GetDuelistType() { return forThisPlayer(DUELIST_TYPE::SPECIAL); }
int32_t GetDuelistType(const USER_DUELIST_INFO& userDuelistInfo) {
  const bool hasSpecial = ExtensionDefine::HasPass(userDuelistInfo, EDuelistPassID::Special);
  return forThisPlayer(hasSpecial ? DUELIST_TYPE::PREMIUM_SPECIAL : DUELIST_TYPE::PREMIUM);
}

void OnClick_Special() {
  OnClick_DuelistPass(GetDuelistType(), "buy_special_pass_popup_desc", [] {
    if (!ExtensionDefine::HasPass(ownPass(), EDuelistPassID::Special)) OnClick_Special();
  });
}
void OnClick_Premium(const USER_DUELIST_INFO& userDuelistInfo) {
  OnClick_DuelistPass(GetDuelistType(userDuelistInfo), "buy_premium_pass_popup_desc", [] {
    if (!ExtensionDefine::HasPass(ownPass(), EDuelistPassID::Premium)) OnClick_Premium(ownPass());
  });
}

}  // namespace util

// --- packages offered by level and VIP grade

namespace IapPackageHelper {

const IAP_PACKAGE_CONDITION* GetLimitMonthlyPackageCondition() {
  const int32_t level = global().GetMyLevel();
  return data::firstWhere(tables()._lstIapPackageCondition, [&](const IAP_PACKAGE_CONDITION& row) {
    return row.packageType == IAP_PACKAGE_CONDITION_TYPE::MonthLimitPackage && row.minUserLevel <= level &&
           level <= row.maxUserLevel && (row.vipLevel == -1 || row.vipLevel == util::vipGrade()) &&
           (row.vipExp == -1 || row.vipExp <= global().privilegeInfo.vip_exp);
  });
}

void ShowPackagePopup(const IAP_PACKAGE_CONDITION* packageCondition, int64_t limitTime) {
  if (!packageCondition) return;
  if (packageCondition->packageType == IAP_PACKAGE_CONDITION_TYPE::MonthLimitPackage)
    ShowPackagePopup_InAppLimitMonthly(limitTime == -1);
  else if (packageCondition->packageType == IAP_PACKAGE_CONDITION_TYPE::VipLevelUpPackage)
    ShowPopupIapPackages(packageCondition, limitTime);
  else
    MLog::LogError("Invalid PackageType:" + std::to_string(packageCondition->packageType));
}

void ShowPopupIapPackages(const IAP_PACKAGE_CONDITION* packageCondition, int64_t limitTime) {
  const IAP_PACKAGE_INFO* package =
      packageCondition ? tables().iapPackageMap.find(packageCondition->iapPackageProductID) : nullptr;
  if (!package || !util::CheckSubDollarPricing(*package)) return;
  const Saved<int32_t> staysAwayUntil = hiddenUntil.of(package->productID);
  const int64_t before = staysAwayUntil.get();
  if (limitTime > 0) staysAwayUntil.set(int32_t(now() + limitTime));
  if (limitTime != -1 && before >= now()) return;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::IAP_PACKAGE, .arg = IapPackageArg{packageCondition, package}});
}

void ShowPackagePopup_InAppLimitMonthly(bool isShowForce) {
  if (!isShowForce && (!allMall().IsExistLimitedInAppPackage() || !IsAbleLimitInAppPackageLobbyDisplay() ||
                       monthlyHiddenUntil >= now()))
    return;
  PopupManager::ShowPopupEx({.popupType = PopupType::MONTHLY_LIMIT_PACKAGE});
}

std::vector<const IAP_PACKAGE_CONDITION*> GetAvailableIapPackage() {
  const auto* monthly = allMall().IsExistLimitedInAppPackage() ? GetLimitMonthlyPackageCondition() : nullptr;
  return monthly ? std::vector{monthly} : std::vector<const IAP_PACKAGE_CONDITION*>();
}

bool IsAbleLimitInAppPackageLobbyDisplay() {
  return journey().hasPlayed && roomEvents()._isPrevMatchPlayedForLimitInAppPackage &&
         GetLimitMonthlyPackageCondition();
}

std::array<MonthPackage, 3> packagesOf(const MONTHLY_LIMITED_PACKAGE& month) {
  const USER_INAPP_INFO& bought = allMall().monthlyLimitedPackageInfo;
  const bool isOfThisMonth = allMall().knowsPurchasesOfThisMonth();
  return {{{month.lowProductID, isOfThisMonth && bought.limited_package_low_product_id != 0},
           {month.midProductID, isOfThisMonth && bought.limited_package_mid_product_id != 0},
           {month.highProductID, isOfThisMonth && bought.limited_package_high_product_id != 0}}};
}

}  // namespace IapPackageHelper

// --- the starter packages

namespace IapStartPackageHelper {

const IAP_PACKAGE_INFO* GetIapPackageInfo(int32_t startPackageType) {
  const auto* row = tables()._mapIapStartPackageInfo.find(startPackageType);
  if (!row) {
    MLog::LogError("IapStartPackageHelper - Not Exist StartPackageType:" + std::to_string(startPackageType));
    return nullptr;
  }
  const IAP_PACKAGE_INFO* package = tables().iapPackageMap.find(row->iapPackageProductID);
  if (!package)
    MLog::LogError("IapStartPackageHelper - Not Exist iapPackageMap:" +
                   std::to_string(row->iapPackageProductID));
  return package && util::CheckSubDollarPricing(*package) ? package : nullptr;
}

void ShowStartPackagePopup(bool isShowForce) {
  if (!isShowForce) {
    if (!IsConditionSatisfied() || startersHiddenUntil >= now()) return;
    startersHiddenUntil.set(int32_t(now() + TimeManager::DAY_SEC));
  }
  PopupManager::ShowPopupEx({.popupType = PopupType::IAP_START_PACKAGE});
}

bool IsConditionSatisfied() {
  const int64_t end = global().privilegeInfo.startPackageLimitTime;
  return global().GetMyLevel() >= tables().GetUiDefineValue(UIDefine::START_PACKAGE_SHOW_USERLEVEL) &&
         CanBuy() && (end == 0 || end >= now());
}

bool CanBuy() { return !global().privilegeInfo.firstBuyIAP || !global().privilegeInfo.secondBuyIAP; }

const IAP_START_PACKAGE_INFO* GetPackageForShopItem() {
  return IsConditionSatisfied() ? GetPackageForShopItemForAppleReview() : nullptr;
}

const IAP_START_PACKAGE_INFO* GetPackageForShopItemForAppleReview() {
  return tables()._mapIapStartPackageInfo.find(UIDefine::START_PACKAGE_TYPE::FIRST);
}

}  // namespace IapStartPackageHelper

void toSubscriptionMall() {
  DirectMoveManager::Instance().StartMove(
      DirectMoveManager::COMMON, UIDefine::DIRECT_MOVE_TYPE::BANNER_MALL, {}, false,
      BannerMallArg{._tabType = BannerMallArg::NO_LIMIT,
                    ._passType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD_SUBSCRIPTION});
}

Refusal whyNoOwnCardOfTheDay() { return Refusal::offer(toSubscriptionMall, "skill_subscribe_request"); }
