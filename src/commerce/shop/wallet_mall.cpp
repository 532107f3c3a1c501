#include "commerce/shop/wallet_mall.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/visited_contents.h"
#include "commerce/packages/packages.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shop/paid_services.h"
#include "core/debug_console.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_front.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_define.h"
#include "items/icons/reward_slots.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "lobby/hub/hub_rules.h"
#include "net/messages/membership.h"
#include "net/messages/offers.h"
#include "platform/sdk/info_settings.h"
#include "rules/alert_marks.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/yes_no_dialog.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using enum Define::PRODUCT_TYPE::Type;
using items::Part;
using Event = UIDefine::GAME_LOG_CATEGORY_TYPE;
using Label = Bound<widget::Label>;

// One product of the list: exactly one of these four members is set.
struct Offer {
  const IAP_INFO* _inapInfo = nullptr;
  const SHOP_INFO* _shopInfo = nullptr;
  const IAP_PACKAGE_INFO* _iapPackageInfo = nullptr;
  int32_t _adsType = -1;
};

bool extendsPass(const REWARD_ITEM_INFO& pass) {
  const int64_t left =
      shop::isDayPass(pass.reward_ItemType) ? shop::GetDayPassRemainTime(pass.reward_ItemType) : 0;
  return left > 0 && left < extensionTime(pass.reward_iteminfoID);
}

// What comes with a product only for a time: its bonus, and the rewards for extending a pass.
struct Extras {
  static Extras of(const Offer& offer) {
    if (offer._shopInfo) return {bonusOf(PRODUCT_TYPE_SHOP_LIST, offer._shopInfo->productID)};
    if (!offer._inapInfo) return {};
    return {bonusOf(PRODUCT_TYPE_IAP_LIST, offer._inapInfo->productID),
            extendsPass(offer._inapInfo->rewardItemInfo)};
  }
  static int64_t bonusOf(int32_t type, int32_t productID) {
    const AllMall::Bonus bonus = allMall().GetBonusInfo(type, productID);
    return bonus.bonusInfo ? bonus.bonusInfo->seq : 0;
  }
  bool operator==(const Extras&) const = default;

  int64_t bonus = 0;
  bool extends = false;
};

void buyGold(const SHOP_INFO& product) {
  const REWARD_ITEM_INFO &reward = product.rewardItemInfo, &bonus = product.bonusItemInfo;
  const bool isAlike = bonus.reward_ItemType == reward.reward_ItemType;
  if (!util::CanBuyShopItem(reward.reward_ItemType,
                            reward.reward_iteminfo_value + (isAlike ? bonus.reward_iteminfo_value : 0)))
    return;
  if (!isAlike && bonus.reward_ItemType >= 1 &&
      !util::CanBuyShopItem(bonus.reward_ItemType, bonus.reward_iteminfo_value))
    return;
  if (util::CheckWallet(product.sell_ItemType, product.sell_value))
    NetworkProcess::Send_CG_BUY_ITEM(product.productID);
}

void buy(const Offer& offer) {
  if (offer._shopInfo) return buyGold(*offer._shopInfo);
  const REWARD_ITEM_INFO& reward = offer._inapInfo->rewardItemInfo;
  if (shop::isDayPass(reward.reward_ItemType) &&
      !shop::CanBuyDayPass(reward.reward_ItemType, reward.reward_iteminfoID))
    return PopupManager::ShowToastID("s2114");
  shop::DoPurchaseMarket(*offer._inapInfo);
}

class ITEM_shop_list : public ListRow<Offer> {
 public:
  void Show(const Offer& offer) override {
    extras_ = Extras::of(offer);
    InitComponent();
    if (offer._shopInfo) return showGold(*offer._shopInfo);
    if (offer._inapInfo) return showStoreProduct(*offer._inapInfo);
    if (!offer._iapPackageInfo) return Refresh();
    lblName_->setText(text::of(offer._iapPackageInfo->packageTitle.view()));
    DefaultSet("/icon_group/img_shop/common_img_package_master");
    goBtnPurchase_->setActive(false);
    goBtnDetail_->setActive(true);
  }

  void update() override {
    if (Extras::of(item()) != extras_) Show(item());
  }

  int32_t _gameLogEnter = -1;

 private:
  void InitComponent() {
    turns_.end();
    resetTimerLabel_.stop();
    lblDebug_->object().setActive(DebugConsole::_isDebugShop);
    lblDebug_->setText("");
    items::hide(goBonus_, goBonusVey_, goBtnDetail_, adsGo_, goLevelUpAds_, goIconDiamond_, cards_, pass_);
    btnAds_->setActive(false);
    goBtnPurchase_->setActive(true);
    events_->setActive(true);
    for (const auto* slots : {&goEvent_, &goLimitEvent_, &goDaypassExtend_}) slots->hide();
    texItem_->object().setScale({1, 1, 1});
    btnAds_.onTap([this] { OnClick_Ads(); });
    for (const Part* part : {&goBtnPurchase_, &goBtnDetail_, &background_})
      items::onTap(**part, *this, [this] {
        if (item()._adsType < 0)
          OnButton_SHOP_LIST();
        else
          OnClick_Ads();
      });
    items::onTap(*cards_, *this, [this] {
      const IAP_INFO* product = item()._inapInfo;
      if (const auto box = product ? shop::cardBoxOf(*product) : std::nullopt)
        PopupManager::ShowPopupEx({.popupType = PopupType::SKILLCARD_DAYPASS_INFO,
                                   .arg = OfferedCardsArg{ITEM_TYPE_DAY_PASS_SKILLCARD_TERM, {}, *box}});
    });
  }

  void DefaultSet(std::string_view displayResource) {
    texItem_->setPath(StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, displayResource));
  }

  void showBonus(const char* key, int64_t value, bool byVip) {
    goBonus_->setActive(value > 0);
    txtrBonusVip_->object().setActive(byVip);
    lblBonus_->setText(text::of(key, StringManager::GetStringThousandMarking(value)));
    if (byVip) txtrBonusVip_->setPath(StringManager::GetTextureNameVIP());
  }

  void ShowBuyProductWithReward(int32_t eType, int32_t productID) {
    const AllMall::Bonus bonus = allMall().GetBonusInfo(eType, productID);
    if (!bonus.bonusInfo) return;
    const auto& rewards = bonus.bonusInfo->bonusReward;
    (bonus.isLimitBonus ? goLimitEvent_ : goEvent_)
        .show({rewards.begin(), std::ranges::find(rewards, 0, &REWARD_ITEM_INFO::reward_ItemType)});
  }

  void showGold(const SHOP_INFO& product) {
    lblName_->setText(StringManager::GetDisplayString(product.nameIndex, product.rewardItemInfo));
    DefaultSet(product.displayResource);
    goIconDiamond_->setActive(true);
    lblDebug_->setText("NOT INAPP");
    lblPrice_->setText(StringManager::GetStringThousandMarking(product.sell_value));
    showBonus("MALL_GOLD_BONUS", product.displayBonus, false);
    ShowBuyProductWithReward(PRODUCT_TYPE_SHOP_LIST, product.productID);
  }

  void showStoreProduct(const IAP_INFO& product) {
    lblName_->setText(StringManager::GetDisplayString(product.nameIndex, product.rewardItemInfo));
    DefaultSet(product.displayResource);
    lblPrice_->setText(GetPriceTierString(product.displayPrice));
    const bool isPass = shop::isDayPass(product.rewardItemInfo.reward_ItemType);
    showBonus(isPass ? "MALL_MONTH_BONUS" : "MALL_GEM_BONUS", shop::vipBonusOf(product), true);
    goBonusVey_->setActive(product.bonusItemInfo.reward_ItemType == ITEM_TYPE_VEY);
    lblBonusVey_->setText(StringManager::GetStringFromMoney(product.bonusItemInfo.reward_iteminfo_value));
    cards_->setActive(shop::cardBoxOf(product).has_value());
    ShowBuyProductWithReward(PRODUCT_TYPE_IAP_LIST, product.productID);
    lblDebug_->setText(util::storeIdsOf(product));
    if (isPass) showDayPass(product.rewardItemInfo);
  }

  void showDayPass(const REWARD_ITEM_INFO& pass) {
    const int64_t remain = shop::GetDayPassRemainTime(pass.reward_ItemType);
    lblDaypass_->setText(remain > 0 ? text::of("SHOP_DAYPASS_BUY_IMPOSSIBLE2", strings().TimeToStrDay(remain))
                                    : text::of("s2036"));
    if (extras_.extends) goDaypassExtend_.show(dayPassExtension(pass.reward_iteminfoID)->rewardItemInfo);
    turns_ = start(takeTurns(goBonus_->active(), extras_.extends));
  }

  // Two places in the row show two things in turn: the pass's state and the bonus, the extension's rewards
  // and the event's.
  engine::Routine takeTurns(bool hasBonus, bool extends) {
    for (bool passFirst = true;; passFirst = !passFirst) {
      goBonus_->setActive(hasBonus && !passFirst);
      pass_->setActive(!goBonus_->active());
      extension_->setActive(extends && passFirst);
      events_->setActive(!extension_->active());
      co_await engine::seconds(2);
    }
  }

  void OnButton_SHOP_LIST() {
    const Offer offer = item();
    UIRootEx* mall = items::hostOf<UIRootEx>(*this);
    if (offer._iapPackageInfo)
      return void(mall->open({.popupType = PopupType::IAP_PACKAGE_APPLE_REVIEW,
                              .arg = IapPackageContentsArg{offer._iapPackageInfo}}));
    const IAP_INFO* paid = offer._inapInfo;
    const std::string key = (paid ? paid->nameIndex : offer._shopInfo->nameIndex).str();
    const REWARD_ITEM_INFO& reward = paid ? paid->rewardItemInfo : offer._shopInfo->rewardItemInfo;
    const bool isPass = paid && reward.reward_ItemType == ITEM_TYPE_DAY_PASS;
    const int32_t from = _gameLogEnter;
    shop::track(Event::WALLET_MALL_BUY_BUTTON, key, from);
    PopupInfo question{.popupType = PopupType::OKCANCEL};
    question.message =
        isPass ? text::of("shop_0253") : util::buyQuestion(StringManager::GetDisplayString(key, reward));
    question.message =
        paid ? util::withPrice(question.message, GetPriceTierString(paid->displayPrice))
             : util::withPrice(question.message, offer._shopInfo->sell_ItemType, offer._shopInfo->sell_value);
    if (paid) {
      question.arg = POPUP_common_popup_resize_yes_no::GACHA_INFO{._gachaId = isPass ? -1 : paid->productID,
                                                                  ._probOpenID = paid->probOpenID};
      question.gameLogEnter = from;
    }
    question.okActionGameLog = [=, extras = extras_](bool sawOdds) {
      if (extras != Extras() && Extras::of(offer) != extras)
        return PopupManager::ShowToastID("end_event_alert_desc");
      shop::track(Event::WALLET_MALL_BUY_ITEM, key, from, sawOdds);
      buy(offer);
    };
    question.cancelActionGameLog = [=](bool sawOdds) {
      shop::track(Event::WALLET_MALL_CANCEL_BUY_ITEM, key, from, sawOdds);
    };
    mall->open(std::move(question));
  }

  // --- diamonds for an advert

  void Refresh() {
    const int32_t type = item()._adsType;
    const ADS_INFO* advert = AdsManager::diamondAdvert(type);
    if (!advert) return;
    const REWARD_ITEM_INFO& reward = advert->rewardAdsItemInfo;
    goBtnPurchase_->setActive(false);
    btnAds_->setActive(true);
    adsGo_->setActive(true);
    goLevelUpAds_->setActive(type == ADVERTISING_TYPE::AD_CASH_LEVEL);
    texItem_->object().setScale({0.5f, 0.5f, 1});
    texItem_->setPath(
        StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
    lblName_->setText(strings().GetItemCountString(reward, false));
    const AdvertViews views = viewsOf(advert);
    repeatCountLabel_->setText(text::format("{0} / {1}", views.watched, views.most));

    const auto refresh = [this] {
      if (item()._adsType >= 0) Refresh();
    };
    btnAds_.refresh(advert, refresh);
    const bool isLocked = btnAds_.isLocked();
    adNew_->setActive(!isLocked);
    completeGo_->setActive(btnAds_.isLockedAfterLast());
    // A locked button loads the list itself. After a reset the list is loaded once: the server may still name
    // the old reset, and would be asked again and again.
    const int64_t reset = tables().GetAdsResetTime(type) + 1;
    const bool isOver = reset <= now();
    const bool isAsked = isLocked || (isOver && askedAfter_ == reset);
    if (isOver && !isLocked) askedAfter_ = reset;
    const auto reload = [this, refresh] { AdsManager::Send_CG_ADVERTISING_LIST(*this, refresh); };
    resetTimerLabel_.until(reset, timeLeft, isAsked ? std::function<void()>() : reload);
  }

  void OnClick_Ads() {
    if (btnAds_.isLocked()) return;
    AdsManager::watch(*this, item()._adsType, [this](const auto&) {
      if (item()._adsType >= 0) Refresh();
      AdsManager::tellMailedReward();
    });
  }

  static std::string timeLeft(int64_t seconds) {
    return text::of("siege_074", strings().TimeToStr(seconds, true));
  }
  static std::string at(const char* below) { return std::string("Anchor/ItemInfo/art_cam_3_panel/") + below; }
  Label lblName_{this, at("lblName")}, lblPrice_{this, at("btn_purchase/lblPrice")},
      lblBonus_{this, at("Item_Bonus/Label")}, lblBonusVey_{this, at("Vey_Bonus/Label")},
      lblDaypass_{this, at("daypass/Label")}, repeatCountLabel_{this, at("ad/setting/number/label_1")},
      lblDebug_{this, at("debug")};
  Bound<widget::Texture> texItem_{this, "Anchor/ItemInfo/Item/art_cam_3_panel/item_texture"},
      txtrBonusVip_{this, at("Item_Bonus/vip")};
  Part background_{this, "Anchor/bg"}, cards_{this, "Anchor/ItemInfo/btn_view_list"},
      goBtnPurchase_{this, at("btn_purchase")}, goIconDiamond_{this, at("btn_purchase/icon_diamond")},
      goBtnDetail_{this, at("btn_detail")}, goBonus_{this, at("Item_Bonus")},
      goBonusVey_{this, at("Vey_Bonus")}, pass_{this, at("daypass")}, events_{this, at("events/events")},
      extension_{this, at("events/daypass_extension")}, adNew_{this, at("btn_ad/new")},
      adsGo_{this, at("ad")}, completeGo_{this, at("ad/complete")}, goLevelUpAds_{this, at("ad/level")};
  static constexpr items::RewardSlots::Slot slot{.icon = "icon", .isPicture = true};
  items::RewardSlots goEvent_{this, at("events/events/event{1..3}"), slot},
      goLimitEvent_{this, at("events/events/event_limit_{1..3}"), slot},
      goDaypassExtend_{this, at("events/daypass_extension/montyly_extension_{1..3}"), slot};
  AdvertButton btnAds_{
      this,
      at("btn_ad"),
      {.path = at("btn_ad/reset"), .notice = "label", .timer = "lbTime", .timeLeft = timeLeft}};
  Countdown resetTimerLabel_{this, at("ad/setting/limit/label_1")};
  engine::RoutineHandle turns_;
  Extras extras_;
  int64_t askedAfter_ = 0;  // the reset after which the list was loaded
};

bool isOffered(const IAP_INFO& product) {
  const REWARD_ITEM_INFO& reward = product.rewardItemInfo;
  if (shop::isAnyPass(reward.reward_ItemType)) return false;
  if (reward.reward_ItemType != ITEM_TYPE_TOPAZ_SUBSCRIPTION) return true;
  return Brevant::TesslyInfoSettings::TESSLY_CLIENT_SDK_MARKET == Market::GOOGLE &&
         std::ranges::none_of(gameState<shop::StorePurchases>().userStoreSubscription, [&](const auto& held) {
           return held.subscriptionId == reward.reward_iteminfoID && held.expiretime >= now();
         });
}

auto onSale(const auto& table, auto fits) {
  auto rows = data::allWhere(table, [&](const auto& row) {
    return row.saleType == 1 && row.limitLevel <= global().GetMyLevel() && fits(row);
  });
  std::ranges::stable_sort(rows, {}, [](auto* row) { return row->displayOrder; });
  return rows;
}

std::vector<Offer> MakeList(WalletMallTab tab) {
  std::vector<Offer> offers;
  if (tab == WalletMallTab::CASH) {
    for (const int32_t type : AdsManager::diamondAdverts)
      if (AdsManager::CanAds(type) && AdsManager::diamondAdvert(type)) offers.push_back({._adsType = type});
    for (const IAP_INFO* product : onSale(tables()._iapInfoMap, isOffered))
      offers.push_back({._inapInfo = product});
  } else if (tab == WalletMallTab::GOLD) {
    const auto isGold = [](const SHOP_INFO& row) {
      return row.rewardItemInfo.reward_ItemType == ITEM_TYPE_GOLD;
    };
    for (const SHOP_INFO* product : onSale(tables()._shopInfoMap, isGold))
      offers.push_back({._shopInfo = product});
  } else if (shop::isStoreReview()) {
    for (const IAP_PACKAGE_INFO& package : tables()._reviewPackageMap)
      offers.push_back({._iapPackageInfo = &package});
  }
  return offers;
}

class POPUP_shop_popup_wallet_mall : public PopupWith<WalletMallTab> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] {
      shop::track(Event::WALLET_MALL_CLOSE, "none", -1);
      Close();
    });
    review_->setActive(shop::isStoreReview());
    goLabel_desc_->setActive(global()._versionServerType != VERSION_SERVER_TYPE::REVIEW);
    gridReuse_.decorate = [this](ITEM_shop_list& row) { row._gameLogEnter = _PopupInfo.gameLogEnter; };
    dicTab_.opened = [this](WalletMallTab tab) {
      if (isAnswered_) {
        gridReuse_.set(MakeList(tab));
        seeAdverts();
      }
    };
    const auto rebuild = [this](const auto&) {
      isAnswered_ = true;
      gridReuse_.update(MakeList(dicTab_.current()));
      seeAdverts();
    };
    on<P_GC_REFRESH_STORE_SUBSCRIPTION>(*this, rebuild);
    on<P_GC_UPDATE_IAP_INFO>(*this, rebuild);
    Refresh(arg());
  }

  void Refresh(WalletMallTab tabType) {
    dicTab_.open(tabType);
    net::send(P_CG_REFRESH_STORE_SUBSCRIPTION());
  }

 private:
  void seeAdverts() const {
    if (dicTab_.isOpen(WalletMallTab::CASH) && hub::diamondAds().canShow) {
      visitedContents().VisitInstantNewIcon(UIDefine::UIInstantNewIconType::DIAMOND_SHOP);
      marksChanged()();
    }
  }

  Tabs<WalletMallTab> dicTab_{this,
                              {{WalletMallTab::CASH, "tabs/tab01"},
                               {WalletMallTab::GOLD, "tabs/tab02"},
                               {WalletMallTab::REVIEW, "tabs/tab03"}}};
  Part review_{this, "tabs/tab03"}, goLabel_desc_{this, "label_desc"};
  Rows<ITEM_shop_list> gridReuse_{this, "ScrollView", "Prefab/SHOP_LIST"};
  bool isAnswered_ = false;
};

class POPUP_shop_buy_popup : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "btn_cancel");
    message_->setText(_PopupInfo.message);
    items::onTap(*yes_, *this, [this] { Accept(); });
  }

 private:
  Label message_{this, "item_txt/message"};
  Part yes_{this, "btn_ok"};
};

const TemplateClass<ITEM_shop_list> row{"ITEM_shop_list", "SHOP_LIST"};
const Popup<POPUP_shop_popup_wallet_mall> mall{"POPUP_shop_popup_wallet_mall"};
const Popup<POPUP_shop_buy_popup> question{"POPUP_shop_buy_popup"};
const Popup<POPUP_shop_buy_fool_popup> captionedQuestion{"POPUP_shop_buy_fool_popup"};

}  // namespace

void openWalletMall(WalletMallTab tab) {
  if (auto* open =
          dynamic_cast<POPUP_shop_popup_wallet_mall*>(PopupManager::GetPopupRoot(PopupType::WALLET_MALL)))
    return open->Refresh(tab);
  PopupManager::ShowPopupEx({.popupType = PopupType::WALLET_MALL, .arg = tab});
}

void POPUP_shop_buy_fool_popup::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack();
  lblMessage_->setText(_PopupInfo.message);
  lblYes_->setText(text::of(_PopupInfo.okBtnName));
  lblNo_->setText(text::of(_PopupInfo.cancelBtnName));
  items::onTap(*yes_, *this, [this] { Accept(); });
  items::onTap(*no_, *this, [this] { Cancel(); });
}

void POPUP_shop_buy_fool_popup::SetType(SHOP_SLOT_TYPES type) {
  if (type == SHOP_SLOT_TYPES::INAP) lblDesc_->setText(text::of("s2329"));
  if (type == SHOP_SLOT_TYPES::GOLD) lblDesc_->setText(text::of("s2330"));
  if (type == SHOP_SLOT_TYPES::WALLET) lblDesc_->object().setActive(false);
}
