// The popups that present a pop-up store's offer: one that the client has chosen, the guide of one that the
// server has opened, and the urgent ones, one after another.
#include "app/web_data_manager.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/offers/offer_payment.h"
#include "commerce/offers/popup_store_helper.h"
#include "commerce/packages/packages.h"
#include "commerce/packages/timed_offers.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shop/account_requests.h"
#include "commerce/shop/paid_services.h"
#include "core/item_terms.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_define.h"
#include "items/cards/large_card.h"
#include "items/goods_rows/small_goods.h"
#include "items/icons/reward_slots.h"
#include "items/info/info_parts.h"
#include "items/item_info.h"
#include "items/owned/popup_stores.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "net/messages/offers.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/texture_manager.h"
#include "ui/yes_no_dialog.h"
#include "widgets/make.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;
using enum Define::ITEM_TYPE::Type;
using Odds = POPUP_common_popup_resize_yes_no::GACHA_INFO;
using Event = UIDefine::GAME_LOG_CATEGORY_TYPE;

const ITEM_PACKAGE* contentsOf(const auto& package) { return util::packageContents(package.rewardItemInfo); }
Odds oddsOf(const PopupOffer& offer) {
  return {._probOpenID = {offer.probOpenID_ko, offer.probOpenID_en, offer.probOpenID_ja, offer.probOpenID_zh,
                          offer.probOpenID_zt}};
}
std::string nameOf(const auto& package) {
  return StringManager::GetDisplayString(package.nameIndex.view(), package.rewardItemInfo);
}

// What an offer without a picture of its own brings.
struct Contents {
  explicit Contents(engine::Component* owner)
      : grid(owner, "contents"),
        slots(owner, "contents/item{1..12}", {.icon = "PI_ICON", .label = "label", .isNamed = true}) {}
  void show(std::span<const REWARD_ITEM_INFO> rewards) const {
    grid->object().setActive(true);
    slots.show(rewards);
    constexpr int roomForLarge = 3;
    const auto isReal = [](const REWARD_ITEM_INFO& reward) { return reward.reward_ItemType > 0; };
    const float size = std::ranges::count_if(rewards, isReal) <= roomForLarge ? 1.6f : 1;
    grid->object().setScale({size, size, 1});
    grid->reposition();
  }
  Bound<widget::Grid> grid;
  items::RewardSlots slots;
};

OfferNames namesOf(const PopupOffer& offer) {
  return {offer.inapp_code_google, offer.inapp_code_apple, offer.inapp_code_one_market};
}
OfferNames namesOf(const IAP_PACKAGE_INFO& package) {
  return {package.productID_Google.view(), package.productID_Apple.view(),
          package.productID_OneMarket.view()};
}

// --- chosen by the client

class POPUP_popup_iap_popup_store : public PopupWith<PopupStoreArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    if (!arg()._storeInfo || (!paid() && !inGame())) return Close();
    InitBack(&POPUP_popup_iap_popup_store::OnButton_btn_close);
    items::onTap(*later_, *this, [this] { OnButton_btn_close(); });
    for (const Part* button : {&purchase_, &cash_})
      items::onTap(**button, *this, [this] { start(OnButton_btn_purchase()); });
    Refresh();
  }

 private:
  const IAP_PACKAGE_INFO* paid() { return arg()._packageInfo; }
  const SHOP_PACKAGE_INFO* inGame() { return paid() ? nullptr : arg()._shopPackageInfo; }
  const ITEM_PACKAGE* contents() { return paid() ? contentsOf(*paid()) : contentsOf(*inGame()); }
  Odds odds() { return util::oddsOfContents(paid() ? paid()->rewardItemInfo : inGame()->rewardItemInfo); }

  void Refresh() {
    const int32_t customID = arg()._storeInfo->packageCustomID;
    const auto custom = customID < 1
                            ? engine::Ref<engine::Object>()
                            : widget::addTemplate(*customPlace_, "Prefab/GUI/Popup/IapStore/item_package_" +
                                                                     std::to_string(customID));
    goPackage_->setActive(!custom);
    goPackageCustom_->setActive(custom.alive());
    title_->setText(text::of(paid() ? paid()->packageTitle.view() : inGame()->itemDescIndex.view()));
    if (!custom) SetUI_Items();
    purchase_->setActive(paid());
    cash_->setActive(!paid());
    if (paid()) {
      before_->setText(GetPriceTierString(paid()->beforePrice));
      price_->setText(GetPriceTierString(*paid()));
    } else {
      beforeCash_->setText(std::to_string(inGame()->beforePrice));
      priceCash_->setText(std::to_string(inGame()->sell_value));
      money_->setPath(StringManager::GetTextureNameFromItemType(inGame()->sell_ItemType, 0));
    }
  }

  void SetUI_Items() {
    const int32_t productID = paid() ? paid()->productID : inGame()->productID;
    if (!contents())
      return MLog::LogWarning("IAP_POPUP_STORE Error. invalid Package_productID:" +
                              std::to_string(productID));
    contents_.show(contents()->rewardItemInfo);
    grid_->reposition();
  }

  engine::Routine OnButton_btn_purchase() {
    PopupInfo question{.popupType = PopupType::SHOP_BUY, .arg = odds()};
    question.message =
        strings().GetPopupMessage("IAP_POPUP_STORE_BUY", paid() ? nameOf(*paid()) : nameOf(*inGame()));
    question.message = paid()
                           ? util::withPrice(question.message, GetPriceTierString(*paid()))
                           : util::withPrice(question.message, inGame()->sell_ItemType, inGame()->sell_value);
    question.gameLogEnter = _PopupInfo.gameLogEnter;
    if (!co_await confirm(std::move(question))) co_return;
    if (inGame() && !util::CheckWallet(inGame()->sell_ItemType, inGame()->sell_value)) co_return;
    const IAP_POPUP_STORE_INFO& store = *arg()._storeInfo;
    IapPopupStoreHelper::boughtUntil.of(store.storeInfoID)
        .set(int32_t(now() + store.delayBuyHour * TimeManager::HOUR_SEC));
    const PopupStoreArg bought = arg();
    Close();
    if (bought._packageInfo)
      util::BuyIAPPackage(*bought._packageInfo);
    else
      NetworkProcess::Send_CG_BUY_ITEM_PACKAGE(bought._shopPackageInfo->productID);
  }

  void OnButton_btn_close() {
    const IAP_POPUP_STORE_INFO& store = *arg()._storeInfo;
    IapPopupStoreHelper::closedUntil.of(store.storeInfoID)
        .set(int32_t(now() + store.delayViewHour * TimeManager::HOUR_SEC));
    Close();
  }

  Label title_{this, "Anchor/title/label"}, before_{this, "btn_purchase/money/before_price"},
      price_{this, "btn_purchase/money/sale_price"}, beforeCash_{this, "btn_cash/money/before_price"},
      priceCash_{this, "btn_cash/money/sale_price"};
  Picture money_{this, "btn_cash/ico"};
  Part goPackage_{this, "Package"}, goPackageCustom_{this, "PackageCustom"},
      customPlace_{this, "PackageCustom/pivot_custom_package"}, purchase_{this, "btn_purchase"},
      cash_{this, "btn_cash"}, later_{this, "btn_close_bottom"};
  Bound<widget::Grid> grid_{this, "Package/grid"};
  items::RewardSlots contents_{
      this, "Package/grid/item{1..6}", {.icon = "PI_ICON", .label = "label", .isNamed = true}};
};

// --- opened by the server

class POPUP_popup_iap_popup_store_guide : public PopupWith<PopupStoreGuideArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack(&POPUP_popup_iap_popup_store_guide::OnButton_btn_close);
    if (!(arg().isSmartPopup ? SetSmartPopupInfo() : SetGuidePopupInfo())) return Close();
    items::onTap(*info_, *this, [this] { OnButton_btn_info(); });
    items::onTap(*cash_, *this, [this] { start(OnButton_btn_Buy()); });
    items::onTap(*purchase_, *this, [this] { start(OnButton_btn_IAPBuy()); });
    on<P_GC_BUY_ITEM_PACKAGE>(*this, [this](const P_GC_BUY_ITEM_PACKAGE&) { leaveAfterPurchase(); });
    on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) {
      if (isPaidFor()) leaveAfterPurchase();
    });
  }

 private:
  const SMART_POPUP_STORE* smart() { return GetSmartPopupStore(arg().storId); }
  bool isOver() {
    if (arg().isSmartPopup) return !smart() || hasEnded(smart()->EndDate);
    const USER_POPUPSTORE_INFO* held = popupStores().GetPopupStoreInfo(arg().storId);
    return held && hasRunOut(held->limittime);
  }

  bool SetGuidePopupInfo() {
    const auto* info = data::firstWhere(tables()._popupStoreDataList,
                                        [id = arg().storId](const auto& row) { return row.id == id; });
    if (!info) return false;
    if (info->IAPPackageProductID > 0) paid_ = tables().iapPackageMap.find(info->IAPPackageProductID);
    if (!paid_) inGame_ = tables()._shopPackageInfoMap.find(info->shopPackageProductID);
    if (!paid_ && !inGame_) return false;
    constexpr std::string_view localised = "Sprite_local";
    std::string banner = info->bannerPath.str();
    if (const size_t at = banner.find(localised); at != banner.npos)
      banner.replace(at, localised.size(), StringManager::SpriteLocal());
    banner_->setPath(banner);
    purchase_->setActive(paid_);
    cash_->setActive(!paid_);
    if (paid_) {
      showPaid(paid_->beforePrice, GetPriceTierString(*paid_));
      title_->setText(nameOf(*paid_));
    } else {
      title_->setText(nameOf(*inGame_));
      beforeCash_->setText(StringManager::GetStringThousandMarking(inGame_->beforePrice));
      priceCash_->setText(StringManager::GetStringThousandMarking(inGame_->sell_value));
      for (const Picture* money : {&moneyBefore_, &money_})
        (*money)->setPath(StringManager::GetTextureNameFromItemType(inGame_->sell_ItemType, 0));
    }
    const ITEM_PACKAGE* all = contents();
    info_->setActive(!all || all->rewardItemInfo[0].reward_iteminfoID != -1);
    if (all && banner.empty()) list(all->rewardItemInfo);
    return true;
  }

  bool SetSmartPopupInfo() {
    const SMART_POPUP_STORE* offer = smart();
    if (!offer) return false;
    arg().storId = offer->id;  // keeps the id: -1 means the first running offer, and that may change
    title_->setText(text::of(offer->nameIndex));
    items::hide(cash_, info_);
    purchase_->setActive(true);
    purchase_->setPosition({0, purchase_->position().y, 0});
    showPaid(offer->beforePriceTier, GetPriceTierString(offer->priceTier));
    const auto isReal = [](const REWARD_ITEM_INFO& reward) { return reward.reward_ItemType > 0; };
    const auto made = std::ranges::count_if(offer->rewardList, isReal) == 1
                          ? widget::addTemplate(*smartPlace_, offer->bannerPrefab)
                          : engine::Ref<engine::Object>();
    if (!made) {
      list(offer->rewardList);
      return true;
    }
    gift_->setActive(false);
    const REWARD_ITEM_INFO& reward = *std::ranges::find_if(offer->rewardList, isReal);
    const int32_t type = reward.reward_ItemType, id = reward.reward_iteminfoID;
    if (const auto place = made->find("pivot_skill_card"); place && type == ITEM_TYPE_SKILLCARD)
      ITEM_skillcard_large_list_new::at(*place).Initialize(SkillCard::Create(id));
    if (const auto place = made->find("pivot_goods"); place && type == ITEM_TYPE_GOODS)
      if (const auto goods = items::goodsToShow(id)) ITEM_goods_small_list::at(*place).OnInitialized(goods);
    return true;
  }

  void list(std::span<const REWARD_ITEM_INFO> rewards) {
    gift_->setActive(false);
    contents_.show(rewards);
  }

  void showPaid(int32_t tierBefore, const std::string& price) {
    beforePaid_->setActive(tierBefore > 0);
    before_->setText(GetPriceTierString(tierBefore));
    price_->setText(price);
  }

  const ITEM_PACKAGE* contents() const {
    return paid_ ? contentsOf(*paid_) : inGame_ ? contentsOf(*inGame_) : nullptr;
  }
  std::string key() const {
    return paid_ ? paid_->nameIndex.str() : inGame_ ? inGame_->nameIndex.str() : "none";
  }
  void track(Event::Type event) {
    shop::track(event, event == Event::POPUPSTORE_CLOSE ? "none" : key(), _PopupInfo.gameLogEnter);
  }

  void OnButton_btn_info() {
    const ITEM_PACKAGE* all = contents();
    if (!all) return;
    util::ShowPackagePopup({all->rewardItemInfo.begin(), all->rewardItemInfo.end()}, text::of(key()));
    track(Event::POPUPSTORE_SHOW_DETAIL);
  }

  engine::Task<bool> confirmPurchase(std::string message, Odds odds) {
    track(Event::POPUPSTORE_SELECT_ITEM);
    PopupInfo question{.popupType = PopupType::OKCANCEL, .arg = std::move(odds)};
    question.message = std::move(message);
    question.gameLogEnter = _PopupInfo.gameLogEnter;
    const bool isSure = co_await confirm(std::move(question));
    track(isSure ? Event::POPUPSTORE_BUY_ITEM : Event::POPUPSTORE_CANCEL_BUY_ITEM);
    if (!isSure || !isOver()) co_return isSure;
    PopupManager::ShowToastID("shop_0980");
    Close();
    co_return false;
  }

  engine::Routine OnButton_btn_Buy() {
    if (!util::CheckWallet(inGame_->sell_ItemType, inGame_->sell_value)) co_return;
    const std::string question =
        util::withPrice(util::buyQuestion(nameOf(*inGame_)), inGame_->sell_ItemType, inGame_->sell_value);
    if (!co_await confirmPurchase(question, util::oddsOfContents(inGame_->rewardItemInfo))) co_return;
    const InputHold hold;  // a second tap would pay twice
    co_await reply<P_GC_BUY_ITEM_PACKAGE>(NetworkProcess::Send_CG_BUY_ITEM_PACKAGE(inGame_->productID));
  }

  engine::Routine OnButton_btn_IAPBuy() {
    if (!arg().isSmartPopup) {
      if (util::CheckSubDollarPricing(*paid_) &&
          co_await confirmPurchase(
              util::withPrice(util::buyQuestion(nameOf(*paid_)), GetPriceTierString(*paid_)),
              util::oddsOfContents(paid_->rewardItemInfo)))
        util::BuyIAPPackage(*paid_);
      co_return;
    }
    const SMART_POPUP_STORE* offer = smart();
    if (!offer) co_return Close();
    BillingItemInfo payment = paymentFor(namesOf(*offer), offer->priceTier);
    payment.smartPopupStoreID = offer->id;
    const std::string question =
        util::withPrice(util::buyQuestion(text::of(offer->nameIndex)), GetPriceTierString(offer->priceTier));
    if (co_await confirmPurchase(question, oddsOf(*offer)))
      TesslyBillingController::instance().BuyItem(std::move(payment));
  }

  // Whether the store has just granted this offer. One that runs no more counts as granted.
  bool isPaidFor() {
    if (paid_) return hasArrived(namesOf(*paid_));
    if (inGame_) return false;
    const SMART_POPUP_STORE* offer = smart();
    return !offer || hasArrived(namesOf(*offer));
  }

  void leaveAfterPurchase() {
    disable();
    NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
    Close();
  }

  // What was bought is not offered again.
  void disable() {
    if (arg().isSmartPopup)
      NetworkProcess::Send_CG_USER_DISABLE_SMART_POPUPSTORE(arg().storId);
    else
      NetworkProcess::Send_CG_USER_DISABLE_POPUPSTORE(arg().storId);
  }

  void OnButton_btn_close() {
    track(Event::POPUPSTORE_CLOSE);
    Close();
    NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
    NetworkProcess::Send_CG_USER_SMART_POPUPSTORE_LIST();
  }

  const IAP_PACKAGE_INFO* paid_ = nullptr;
  const SHOP_PACKAGE_INFO* inGame_ = nullptr;
  Label title_{this, "Anchor/title/label"}, before_{this, "btn_purchase_iap/btn_prev_price/lbl_price"},
      price_{this, "btn_purchase_iap/lbl_price"}, beforeCash_{this, "btn_purchase/btn_prev_price/lbl_price"},
      priceCash_{this, "btn_purchase/lbl_price"};
  Contents contents_{this};
  Part gift_{this, "img_texture/gift"};  // where an offer has no picture of its own
  Picture banner_{this, "img_texture/img"}, money_{this, "btn_purchase/ico_price"},
      moneyBefore_{this, "btn_purchase/btn_prev_price/ico_price"};
  Part cash_{this, "btn_purchase"}, purchase_{this, "btn_purchase_iap"},
      beforePaid_{this, "btn_purchase_iap/btn_prev_price"}, info_{this, "btn_info"},
      smartPlace_{this, "pivot_smart_store"};
};

// --- urgent ones

class POPUP_popup_urgency_popup_store : public PopupWith<std::vector<URGENCY_POPUP_STORE>> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack(&POPUP_popup_urgency_popup_store::OnButton_btn_close);
    if (arg().empty()) return Close();
    items::onTap(*buy_, *this, [this] { start(OnButton_btn_IAPBuy()); });
    on<P_GC_UPDATE_IAP_INFO>(*this, &POPUP_popup_urgency_popup_store::OnReceive_GC_UPDATE_IAP_INFO);
    on<P_GC_BUY_ITEM_PACKAGE>(*this, [this](const P_GC_BUY_ITEM_PACKAGE&) { Close(); });
    SetInfo();
  }

 private:
  const URGENCY_POPUP_STORE& offer() { return arg().front(); }

  void SetInfo() {
    const auto* image = WebDataManager::instance().GetDisplayImageInfo(
        WebDataManager::ImageType::UrgentPopupStore, offer().bannerID);
    items::show(banner_, image);
    items::show(standIn_, image);
    if (image) TextureManager::instance().SetMallImage(*image, picture_, standIn_);
    const int64_t diamonds = util::bonusDiamonds(offer().rewardList);
    bonus_->setActive(diamonds > 0);
    bonusText_->setText(std::to_string(diamonds));
    before_->setText(GetPriceTierString(offer().beforePriceTier));
    price_->setText(GetPriceTierString(offer().priceTier));
    contents_.show(util::withoutBonus(offer().rewardList));
    clock_->setActive(offer().EndDate >= 1);
    if (offer().EndDate >= 1)
      time_.until(offer().EndDate, [](int64_t left) {
        return left < 1 ? text::of("spot_sell_endtime_expire") : strings().TimeToStr(left, false);
      });
  }

  engine::Routine OnButton_btn_IAPBuy() {
    if (tellWhetherOver()) co_return;
    BillingItemInfo payment = paymentFor(namesOf(offer()), offer().priceTier);
    payment.popupStoreID = offer().id;
    PopupInfo question{
        .popupType = PopupType::OKCANCEL,
        .message = util::withPrice(text::of("spot_confirm"), GetPriceTierString(offer().priceTier)),
        .arg = oddsOf(offer())};
    question.gameLogEnter = _PopupInfo.gameLogEnter;
    if (co_await confirm(std::move(question)) && !tellWhetherOver())
      TesslyBillingController::instance().BuyItem(std::move(payment));
  }

  bool tellWhetherOver() {
    const bool isOver = hasEnded(offer().EndDate);
    if (isOver) PopupManager::ShowToastID("spot_sell_endtime_expire");
    return isOver;
  }

  engine::Routine OnReceive_GC_UPDATE_IAP_INFO(P_GC_UPDATE_IAP_INFO) {
    if (!hasArrived(namesOf(offer()))) co_return;
    NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
    co_await NetworkProcess::SendGetWebDataPopupStoreUserBuyList();
    Close();
  }

  // The next offer takes this one's place at once: the player's finger may be on its way to the lobby.
  void OnButton_btn_close() {
    if (arg().size() < 2) return Close();
    std::vector<URGENCY_POPUP_STORE> rest(arg().begin() + 1, arg().end());
    PopupManager::ClosePopupExImmediately(&object());
    PopupManager::ShowPopupEx({.popupType = PopupType::URGENCY_POPUP_STORE, .arg = std::move(rest)});
  }

  Part buy_{this, "btn_purchase_iap"}, bonus_{this, "btn_purchase_iap/bonus"},
      banner_{this, "img_texture/img"}, standIn_{this, "img_texture/img_default"}, clock_{this, "limit"};
  Picture picture_{this, "img_texture/img"};
  Label before_{this, "btn_purchase_iap/btn_prev_price/lbl_price"},
      price_{this, "btn_purchase_iap/lbl_price"}, bonusText_{this, "btn_purchase_iap/bonus/lbl"};
  Contents contents_{this};
  Countdown time_{this, "limit/time"};
};

const Popup<POPUP_popup_iap_popup_store> chosen{"POPUP_popup_iap_popup_store"};
const Popup<POPUP_popup_iap_popup_store_guide> guide{"POPUP_popup_iap_popup_store_guide"};
const Popup<POPUP_popup_urgency_popup_store> urgent{"POPUP_popup_urgency_popup_store"};

}  // namespace
