// The popups that sell packages outside of the malls: by VIP grade, with their contents, the starter
// packages, and the month's package in three sizes.
#include "app/all_mall.h"
#include "app/game_global.h"
#include "commerce/packages/packages.h"
#include "core/debug_console.h"
#include "core/language.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_define.h"
#include "items/icons/reward_slots.h"
#include "items/purchase_dialogs.h"
#include "missions/board/mission_manager.h"
#include "net/messages/offers.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/show_only.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;

std::string nameOf(const IAP_PACKAGE_INFO& package) {
  return StringManager::GetDisplayString(package.nameIndex, package.rewardItemInfo);
}

std::span<const REWARD_ITEM_INFO> rewardsOf(const IAP_PACKAGE_INFO& package) {
  const ITEM_PACKAGE* contents = util::packageContents(package.rewardItemInfo);
  return contents ? contents->rewardItemInfo : std::span<const REWARD_ITEM_INFO>();
}

// --- one package

template <class Arg>
class PackagePopup : public PopupWith<Arg> {
 public:
  void OnInitialized() override {
    PopupWith<Arg>::OnInitialized();
    this->InitBack([this] { this->Close(); });
    myCard_->setActive(false);
    items::onTap(*goBtnPurchase_, *this, [this] {
      if (const IAP_PACKAGE_INFO* package = this->arg()._packageInfo) askToBuy(*package);
    });
    const IAP_PACKAGE_INFO* package = this->arg()._packageInfo;
    if (!package) return;
    SetUI_TitleAndItem();
    before_->setText(GetPriceTierString(package->beforePrice));
    price_->setText(GetPriceTierString(*package));
  }

 protected:
  virtual void SetUI_TitleAndItem() = 0;
  virtual void askToBuy(const IAP_PACKAGE_INFO& package) = 0;

 private:
  Part goBtnPurchase_{this, "btn_purchase"}, myCard_{this, "btn_purchase/ico_mycard"};
  Label before_{this, "btn_purchase/money/before_price"}, price_{this, "btn_purchase/money/sale_price"};
};

class POPUP_popup_iap_packages : public PackagePopup<IapPackageArg> {
  void SetUI_TitleAndItem() override {
    const IAP_PACKAGE_CONDITION* condition = arg()._packageCondition;
    if (!condition || condition->packageType != IAP_PACKAGE_CONDITION_TYPE::VipLevelUpPackage)
      return MLog::LogError("Error - Not Handle Here!!" +
                            std::to_string(condition ? condition->packageType : 0));
    const int32_t grade = condition->vipLevel + 1;
    start_->setActive(false);
    vip_->setActive(true);
    title_->setText(text::of("IAP_PACKAGE_POPUP_VIP_TITLE", grade));
    constexpr int32_t firstGrade = 3;
    showOnly(pictures_, grade - firstGrade);
  }

  void askToBuy(const IAP_PACKAGE_INFO& package) override {
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::SHOP_BUY,
         .message = util::withPrice(util::buyQuestion(nameOf(package)), GetPriceTierString(package)),
         .okAction = [&package] { util::BuyIAPPackage(package); }});
    Close();
  }

  Part start_{this, "Start_Package"}, vip_{this, "VIP_Package"};
  Label title_{this, "VIP_Package/title_vip/lblDesc"};
  BoundList<engine::Object> pictures_{this, "VIP_Package/item_vip{3..6}_package"};
};
const Popup<POPUP_popup_iap_packages> byGrade{"POPUP_popup_iap_packages"};

class POPUP_popup_iap_packages_apple_review : public PackagePopup<IapPackageContentsArg> {
  void SetUI_TitleAndItem() override {
    title_->setText(text::of(arg()._packageInfo->packageTitle.view()));
    slots_.show(rewardsOf(*arg()._packageInfo));
    row_->reposition();
  }

  void askToBuy(const IAP_PACKAGE_INFO& package) override {
    const std::string name = StringManager::GetDisplayString(package.packageTitle, package.rewardItemInfo);
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::OKCANCEL,
         .message = util::withPrice(util::buyQuestion(name), GetPriceTierString(package)),
         .arg = util::oddsOfContents(package.rewardItemInfo),
         .okAction = [&package] { util::BuyIAPPackage(package); }});
    Close();
  }

  Label title_{this, "Start_Package/title_start/img_txt1"};
  items::RewardSlots slots_{
      this, "Start_Package/item_start_package/item{1..6}", {.label = "text/Label", .isNamed = true}};
  Bound<widget::Grid> row_{this, "Start_Package/item_start_package"};
};
const Popup<POPUP_popup_iap_packages_apple_review> withContents{"POPUP_popup_iap_packages_apple_review"};

// --- the starter packages

class POPUP_popup_iap_start_package : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    for (size_t i = 0; i < packages_.size(); ++i) {
      const auto& place = packageItem_[i];
      packages_[i] =
          IapStartPackageHelper::GetIapPackageInfo(int32_t(i) + UIDefine::START_PACKAGE_TYPE::FIRST);
      place->find("btn_buy/ico_mycard")->setActive(false);
      place->find("btn_buy")->setActive(packages_[i] != nullptr);
      if (!packages_[i]) continue;
      items::onTap(*place->find("btn_buy"), *this, [this, i] { buy(*packages_[i]); });
      place->find("btn_buy/label_r")
          ->get<widget::Label>()
          ->setText(GetPriceTierString(packages_[i]->beforePrice));
      place->find("btn_buy/label_w")->get<widget::Label>()->setText(GetPriceTierString(*packages_[i]));
      place->find("name")->get<widget::Label>()->setText(nameOf(*packages_[i]));
      contents_[i].show(rewardsOf(*packages_[i]));
    }
    const int64_t end = global().privilegeInfo.startPackageLimitTime;
    time_->setActive(end != 0);
    if (end != 0) lblLeftTime_.until(end, [](int64_t left) { return strings().TimeToStr(left, false); });
    on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) { Refresh(); });
    showBought();
  }

  void Refresh() {
    if (!IapStartPackageHelper::CanBuy()) return Close();
    showBought();
  }

 private:
  static void buy(const IAP_PACKAGE_INFO& package) {
    const int64_t end = global().privilegeInfo.startPackageLimitTime;
    if (end != 0 && now() >= end) return PopupManager::ShowToastID("shop_0980");
    util::BuyIAPPackage(package);
  }

  void showBought() const {
    const USER_PRIVILEGE_INFO& held = global().privilegeInfo;
    packageItem_[0]->find("buy_complete")->setActive(held.firstBuyIAP);
    packageItem_[1]->find("buy_complete")->setActive(held.secondBuyIAP);
  }

  std::array<const IAP_PACKAGE_INFO*, 2> packages_{};
  BoundList<engine::Object> packageItem_{this, "item0{1..2}"};
  std::array<items::RewardSlots, 2> contents_{
      {{this, "item01/reward{1..4}", {.isNamed = true}}, {this, "item02/reward{1..4}", {.isNamed = true}}}};
  Part time_{this, "time"};
  Countdown lblLeftTime_{this, "time/Label"};
};
const Popup<POPUP_popup_iap_start_package> starters{"POPUP_popup_iap_start_package"};

// --- the month's package

class POPUP_common_popup_monthly_package : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Anchor/btn_close");
    items::onTap(*today_, *this, [this] {
      IapPackageHelper::monthlyHiddenUntil.set(int32_t(now() + TimeManager::DAY_SEC));
      Close();
    });
    listen(engine::changesOf([] {
             const MONTHLY_LIMITED_PACKAGE* month = allMall().GetMonthLimitedInAppPackage();
             return std::tuple(TimeManager::NowMonth(), month ? month->lowProductID : 0,
                               data::contentOf(allMall().monthlyLimitedPackageInfo));
           }),
           &POPUP_common_popup_monthly_package::RefreshUI);
    RefreshUI();
  }

 private:
  void RefreshUI() {
    const int32_t number = TimeManager::NowMonth();
    lblTitle_->setText(text::of("shop_0262", Language::current().isEnglish
                                                 ? StringManager::GetEnglishMonth(number)
                                                 : std::to_string(number)));
    const MONTHLY_LIMITED_PACKAGE* month = allMall().GetMonthLimitedInAppPackage();
    for (const auto& place : monthlyPackageItem_) place->setActive(month != nullptr);
    if (!month) return MLog::Log("MonthlyInAppPackage - Null missionInfo GetMonthLimitedInAppPackage");
    const auto packages = IapPackageHelper::packagesOf(*month);
    for (size_t i = 0; i < packages.size(); ++i) SetUI_Item(i, packages[i].productID, packages[i].isBought);
  }

  void SetUI_Item(size_t size, int32_t productID, bool isBought) {
    const auto part = [&](const std::string& path) { return monthlyPackageItem_[size]->find(path); };
    const auto write = [&](const std::string& path, const std::string& text) {
      part(path)->get<widget::Label>()->setText(text);
    };
    part("btn_buy/ico_mycard")->setActive(false);
    part("buy_complete")->setActive(isBought);
    const IAP_PACKAGE_INFO* package = tables().iapPackageMap.find(productID);
    part("btn_buy")->setActive(package != nullptr);
    if (!package)
      return MLog::LogError("MonthlyInAppPackage - Invalid InAppPackage productID:" +
                            std::to_string(productID));
    const REWARD_ITEM_INFO& reward = package->rewardItemInfo;
    if (reward.reward_ItemType != Define::ITEM_TYPE::ITEM_TYPE_PACKAGE || reward.reward_iteminfoID < 1)
      return MLog::LogError(
          "MonthlyInAppPackage - Invalid rewardType:" + std::to_string(reward.reward_ItemType) +
          ", infoID:" + std::to_string(reward.reward_iteminfoID));
    const ITEM_PACKAGE* contents = tables()._itemPackageMap.find(reward.reward_iteminfoID);
    if (!contents)
      return MLog::LogError("MonthlyInAppPackage - No Package ProductID:" +
                            std::to_string(reward.reward_iteminfoID));
    if (!util::CheckSubDollarPricing(*package)) return;

    write("main_item/Label", strings().GetItemCountString(contents->rewardItemInfo[0], false));
    part("main_item/item")->get<widget::Texture>()->setPath("Sprite" + package->displayResource.str());
    bonuses_[size].show(std::span(contents->rewardItemInfo).subspan(1));
    write("main_item/lblDebug", util::storeIdsOf(*package));
    part("main_item/lblDebug")->setActive(DebugConsole::_isDebugShop);
    write("btn_buy/red_Label", GetPriceTierString(package->beforePrice));
    write("btn_buy/price_Label", GetPriceTierString(*package));
    items::onTap(*part("btn_buy"), *this, [package] { util::BuyIAPPackage(*package); });
    part("bonus_item/Panel/Grid")->get<widget::Grid>()->reposition();
  }

  Label lblTitle_{this, "Anchor/title/label"};
  Part today_{this, "Anchor/btn_today_close"};
  BoundList<engine::Object> monthlyPackageItem_{this, "Anchor/item0{1..3}"};
  static constexpr items::RewardSlots::Slot bonus{.icon = "item", .isPicture = true, .isNamed = true};
  std::array<items::RewardSlots, 3> bonuses_{
      {{this, "Anchor/item01/bonus_item/Panel/Grid/list{1..5}", bonus},
       {this, "Anchor/item02/bonus_item/Panel/Grid/list{1..5}", bonus},
       {this, "Anchor/item03/bonus_item/Panel/Grid/list{1..5}", bonus}}};
};
const Popup<POPUP_common_popup_monthly_package> monthly{"POPUP_common_popup_monthly_package"};

}  // namespace
