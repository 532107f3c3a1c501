// The lobby's mall of packages: what is offered on the left, the chosen one with its price on the right.
#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/mission_link.h"
#include "app/player_status.h"
#include "app/web_data_manager.h"
#include "commerce/billing/billing_controller.h"
#include "commerce/billing/billing_requests.h"
#include "commerce/packages/banner_offers.h"
#include "commerce/shared/banner_drop_down.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shared/offered_cards.h"
#include "commerce/shop/paid_services.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_define.h"
#include "items/icons/reward_slots.h"
#include "items/item_info.h"
#include "items/pages/banner_mall_page.h"
#include "items/purchase_dialogs.h"
#include "lobby/hub/hub_rules.h"
#include "net/messages/adverts.h"
#include "net/messages/offers.h"
#include "net/messages/shop.h"
#include "rules/alert_marks.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/empty_mark.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/show_only.h"
#include "ui/texture_manager.h"
#include "ui/yes_no_dialog.h"
#include "widgets/grid.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using enum BannerMallArg::TAB_TYPE;
using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;
using ImageType = WebDataManager::ImageType;
using Event = UIDefine::GAME_LOG_CATEGORY_TYPE;

constexpr int32_t bannerMall = Define::MALL_TYPE::MALL_TYPE_BANNER;
// Numbers of the banner mall's kinds of pictures.
enum PictureSlot : int32_t { ofPackages = 2, ofEscalations, ofPasses, ofEndingPasses };

std::string nameOf(const IAP_INFO& pass) {
  return StringManager::GetDisplayString(pass.nameIndex, pass.rewardItemInfo);
}

class ITEM_banner_mall_list : public ListRow<BannerOffer> {
 public:
  void Show(const BannerOffer& offer) override {
    showOnly(tabIconList_, offer.eItemCategory() - BannerOffer::Character);
    const bool isPass = offer._itemType == BannerOffer::DAY_PASS;
    const BannerOffer::Limit limit = offer.limit();
    goLimitCount_->setActive(!isPass);
    goRemainSellCountRepeat_->setActive(!isPass && limit.most < 1);
    lblRemainSellCount_->object().setActive(!isPass && limit.most > 0);
    lblRemainSellCount_->setText(text::of("Craft_MinMax_Count", limit.bought, limit.most));
    showBonus(isPass ? offer._iapInfo : nullptr);

    const IAP_PACKAGE_INFO* package = offer._packageInfo;
    std::string name, icon;
    if (isPass) {
      name = text::of(offer._iapInfo->nameIndex.view());
      icon = "Sprite" + offer._iapInfo->displayResource.str();
    }
    if (package) name = StringManager::GetDisplayString(package->nameIndex, package->rewardItemInfo);
    if (package && !package->iconTitle.empty()) icon = "Sprite" + package->iconTitle.str();
    lblName_->setText(name);
    texIco_->setPath(icon);
    texVip_->setPath(package && package->user_vip > 0 ? StringManager::GetTextureNameVIP(package->user_vip)
                                                      : "");
    showTimeLeft(offer);
  }

  void SetSelect(bool flag) { selection_->setActive(flag); }

 private:
  void showBonus(const IAP_INFO* pass) {
    const int64_t bonus = pass ? shop::vipBonusOf(*pass) : 0;
    goDaypassVip_->setActive(bonus > 0);
    if (bonus <= 0) return;
    lblDaypassVip_->setText(text::of("MALL_GEM_BONUS", StringManager::GetStringThousandMarking(bonus)));
    textureDaypassVip_->setPath(StringManager::GetTextureNameVIP());
  }

  void showTimeLeft(const BannerOffer& offer) {
    int64_t end = offer._itemType == BannerOffer::EVENT_SHOP ? 0 : offer.endDate();
    if (offer.tab == NEW_COMEBACK) end = global().userStampInfo.limitTime;
    time_->setActive(end > now());
    if (!time_->active()) return lblRemainTime_.stop();
    lblRemainTime_.until(
        end, [](int64_t left) { return strings().TimeToStr(left, true); },
        [this] { time_->setActive(false); });
  }

  Label lblName_{this, "bg_normal/name"}, lblRemainSellCount_{this, "limit_count/Label"},
      lblDaypassVip_{this, "bg_normal/vip/lb_vip"};
  Picture texIco_{this, "bg_normal/Texture"}, texVip_{this, "bg_normal/ico_vip"},
      textureDaypassVip_{this, "bg_normal/vip/ico_vip"};
  Part time_{this, "bg_normal/lbl_liimt_date"}, goLimitCount_{this, "limit_count"},
      goRemainSellCountRepeat_{this, "limit_count/Label_repetition"}, goDaypassVip_{this, "bg_normal/vip"},
      selection_{this, "bg_select"};
  std::array<Part, 4> tabIconList_{{{this, "bg_normal/tap_icon/char"},
                                    {this, "bg_normal/tap_icon/dice"},
                                    {this, "bg_normal/tap_icon/goods"},
                                    {this, "bg_normal/tap_icon/skill"}}};
  Countdown lblRemainTime_{this, "bg_normal/lbl_liimt_date"};
};
const TemplateClass<ITEM_banner_mall_list> row{"ITEM_banner_mall_list", "BANNER_MALL_LIST"};

// The template has a bar for two, three and four tabs. The first one lacks the buttons of the other two tabs.
constexpr std::array tabBars{"Tab", "Tab_3type", "Tab_4type"};
constexpr struct {
  BannerMallArg::TAB_TYPE tab;
  const char* name;
} tabButtons[] = {{TIME_LIMIT, "btn_limit_date"},
                  {NO_LIMIT, "btn_limit_vip"},
                  {NEW_COMEBACK, "btn_limit_newbie"},
                  {EVENT_SHOP, "btn_limit_special"}};

struct SpecialPurchaseArg {
  const IAP_PACKAGE_INFO* info = nullptr;
  int32_t productID = 0;
};

class POPUP_lobby_popup_banner_mall : public PopupWith<BannerMallArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { OnButton_btn_close(); });
    bindButtons();
    dropDownCtrl_->getOrAdd<BannerMallDropDownCtrl>().Initialize(0, [this](size_t category) {
      if (selectedEItemCategory_ == int32_t(category)) return;
      selectedEItemCategory_ = int32_t(category);
      rebuild();
      list_.set(lstItemInfo_[tabType_]);
      select(0);
    });
    list_.tapped = [this](const BannerOffer& offer) {
      const auto index = list_.find([&](const BannerOffer& one) { return isSame(one, offer); });
      select(index.value_or(0));
    };
    list_.decorate = [this](ITEM_banner_mall_list& row) { row.SetSelect(size_t(row.index()) == selected_); };
    desc_->setActive(global()._versionServerType != VERSION_SERVER_TYPE::REVIEW);

    on<P_GC_UPDATE_IAP_INFO>(*this, [this](const auto&) { Refresh(); });
    on<P_GC_BUY_BANNER_MALL>(*this, [this](const auto&) { Refresh(); });
    listen(allMall().loaded, [this] { Refresh(); });
    EmptyMark::of(*nothing_).isKnown = util::knowsMalls;
    EmptyMark::of(*noOffers_).isKnown = util::knowsMalls;
    listen(engine::changesOf([] { return WebDataManager::instance()._lstEventShopBuyInfo; }),
           [this] { Refresh(); });
    listen(engine::changesOf([] { return std::pair(hub::isOpenSpecialShop(), global().userStampInfo.type); }),
           [this] {
             TabInitialize();
             if ((tabType_ == EVENT_SHOP && !isSpecial_) || (tabType_ == NEW_COMEBACK && !isNewComeback_))
               return SetTabType(usualTab());
             showTabs();
           });
    on<P_GC_ADVERTISING_LIST>(*this, [this](const P_GC_ADVERTISING_LIST& page) {
      // The list also contains the pass that removes adverts.
      if (page.reqPageNum >= page.maxPageNum) Refresh();
    });
    rebuild();
    TabInitialize();
    SetTabType(GetDefaultTabType());
    if (arg()._passType) choosePass(arg()._passType);
  }

 private:
  void bindButtons() {
    items::onTap(*goBtnBuyIap_, *this, [this] { OnButton_btn_buyiap(); });
    items::onTap(*goBtnBuySpecial_, *this, [this] { OnButton_btn_buySpecial(); });
    items::onTap(*goBtnBuyMonthly_, *this, [this] { OnButton_btn_buyMonthly(); });
    items::onTap(*goBtnMonthlyDetail_, *this, [this] { OnButton_btn_monthlyDetail(); });
    for (const std::string bar : tabBars)
      for (const auto& [tab, name] : tabButtons)
        if (const auto button = object().find(bar + "/" + name))
          TabButton().Init(
              button.get(),
              [this, tab = tab] {
                if (tab != tabType_) SetTabType(tab);
              },
              this);
  }

  void OnButton_btn_close() {
    shop::track(Event::BANNER_MALL_CLOSE, "none", -1);
    MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_SHOW_BANNER_MALL);
    Close();
  }

  // --- tabs

  void TabInitialize() {
    isSpecial_ = hub::isOpenSpecialShop();
    isNewComeback_ = util::IsComebackStampUser() || util::IsNewbieStampUser();
  }

  BannerMallArg::TAB_TYPE GetDefaultTabType() {
    if (arg()._isFirstSpecial) return EVENT_SHOP;
    return arg()._tabType != NONE ? arg()._tabType : usualTab();
  }

  // Never one that is sold out while another has something.
  BannerMallArg::TAB_TYPE usualTab() const {
    const BannerMallArg::TAB_TYPE usual = defaultBannerTab(isNewComeback_);
    if (util::knowsMalls())
      for (const auto tab : {usual, TIME_LIMIT, NO_LIMIT})
        if (!lstItemInfo_[tab].empty()) return tab;
    return usual;
  }

  void SetTabType(BannerMallArg::TAB_TYPE tab) {
    tabType_ = tab;
    rebuild();
    showTabs();
    list_.set(lstItemInfo_[tab]);
    select(0);
  }

  void choosePass(int32_t itemType) {
    const auto place = list_.find([&](const BannerOffer& offer) {
      return offer._itemType == BannerOffer::DAY_PASS &&
             offer._iapInfo->rewardItemInfo.reward_ItemType == itemType;
    });
    if (!place) return;
    list_.scrollTo(*place);
    select(*place);
  }

  void showTabs() const {
    const size_t shown = (isSpecial_ ? 1 : 0) + (isNewComeback_ ? 1 : 0);
    for (size_t i = 0; i < tabBars.size(); ++i) {
      const auto bar = object().find(tabBars[i]);
      if (!bar) continue;
      bar->setActive(i == shown);
      for (const auto& [tab, name] : tabButtons) {
        const auto button = bar->find(name);
        if (!button) continue;
        const TabButton face(button.get());
        button->setActive((tab != NEW_COMEBACK || isNewComeback_) && (tab != EVENT_SHOP || isSpecial_));
        if (tab == NEW_COMEBACK)
          face.SetLabel(text::of(util::IsComebackStampUser() ? "banner_tab_comback" : "banner_tab_new"));
        face.SetOn(tab == tabType_);
      }
      if (const auto grid = bar->get<widget::Grid>()) grid->reposition();
    }
  }

  // --- the list

  void rebuild() { lstItemInfo_ = MakeBannerMallInfoLIst(selectedEItemCategory_); }

  static bool isSame(const BannerOffer& a, const BannerOffer& b) {
    return a._itemType == b._itemType && a._packageInfo == b._packageInfo && a._iapInfo == b._iapInfo &&
           a._mallIInfo.seq == b._mallIInfo.seq && a._escalationInfo.group == b._escalationInfo.group;
  }

  // Selects the same offer again, or the one that has taken its place.
  void Refresh() {
    const BannerOffer chosen = selectedOffer() ? *selectedOffer() : BannerOffer();
    rebuild();
    list_.update(lstItemInfo_[tabType_]);
    const auto same = list_.find([&](const BannerOffer& offer) { return isSame(offer, chosen); });
    select(same.value_or(selected_));
  }

  const BannerOffer* selectedOffer() const { return selected_ < list_.size() ? &list_[selected_] : nullptr; }

  // --- the chosen offer

  void select(size_t index) {
    selected_ = list_.empty() ? 0 : std::min(index, list_.size() - 1);
    list_.refresh();
    const BannerOffer* offer = selectedOffer();
    selectedPart_->setActive(offer != nullptr);
    nothing_->setActive(!offer);
    lblMonthlyRemainTime_.stop();
    priceMonthlyTime_.stop();
    TextureManager::instance().forget(*texBanner_);
    items::hide(goBtnBuy_, goBtnBuyIap_, goBtnBuySpecial_, goBtnBuyMonthly_, goBtnMonthlyDetail_,
                goBtnMonthlyRemainTime_, goTemplate_, vipLimit_);
    if (!offer) return;
    if (offer->_itemType == BannerOffer::DAY_PASS)
      showPass(*offer->_iapInfo);
    else if (offer->_packageInfo)
      showPackage(*offer, *offer->_packageInfo);
    else {
      texBanner_->setPath("");
      goBannerDefault_->setActive(true);
    }
  }

  void showPackage(const BannerOffer& offer, const IAP_PACKAGE_INFO& package) {
    vipLimit_->setActive(offer.neededVip() > 0);
    lblLimitVip_->setText(text::of("BUY_LIMIT_VIP_LEVEL", offer.neededVip()));
    if (const MALL_INFO* promotion = offer.promotion()) return showPage(*promotion);

    const bool isSpecial = offer._itemType == BannerOffer::EVENT_SHOP;
    goBtnBuyIap_->setActive(!isSpecial);
    goBtnBuySpecial_->setActive(isSpecial);
    lblPriceBeforeDiscountSpecial_->setText(GetPriceTierString(package.beforePrice));
    goBtnBeforeDiscountIap_->setActive(package.beforePrice > 0);
    lblPriceBeforeDiscountIap_->setText(GetPriceTierString(package.beforePrice));
    lblPriceIap_->setText(GetPriceTierString(package));
    showBonus(package);

    if (!package.bannerImage.empty()) {
      texBanner_->object().setActive(true);
      goBannerDefault_->setActive(false);
      return void(texBanner_->setPath(std::string(StringManager::SpriteLocal()) + package.bannerImage.str()));
    }
    int32_t slot = ofPackages;
    if (offer._itemType == BannerOffer::BANNER_MALL) slot = tabType_;  // the first ones are for the tabs
    if (offer._itemType == BannerOffer::ESCALATION) slot = ofEscalations;
    showContents(package);
    showImage(WebDataManager::GetImageType(bannerMall, slot), package.productID);
  }

  // Shows the package's contents, for a package that has no picture.
  void showContents(const IAP_PACKAGE_INFO& package) {
    package_->setPath("Sprite" + package.iconTitle.str());
    if (const ITEM_PACKAGE* contents = util::packageContents(package.rewardItemInfo))
      showRewards(util::withoutBonus(contents->rewardItemInfo));
    else
      showRewards({});
    about_->setText("");
  }

  void showRewards(std::span<const REWARD_ITEM_INFO> rewards) {
    contents_.show(rewards);
    contentsGrid_->reposition();
  }

  void showWhatPassBrings(const IAP_INFO& pass) {
    constexpr size_t fewCards = 3;
    const int32_t type = pass.rewardItemInfo.reward_ItemType, id = pass.rewardItemInfo.reward_iteminfoID;
    std::vector<REWARD_ITEM_INFO> rewards;
    std::string about = text::of(type == ITEM_TYPE_AD_FREE ? "banner_pass_adverts" : "banner_pass_cards");
    if (type == ITEM_TYPE_SKILLCARD_SUBSCRIPTION) {
      for (const ListedIdRow& card : tables()._listChangeSkill)
        if (rewards.size() < fewCards) rewards.push_back({ITEM_TYPE_SKILLCARD, card.id});
    } else if (const ITEM_DAYPASS* daily =
                   type == ITEM_TYPE_AD_FREE ? nullptr : tables()._itemDayPassMap.find(id)) {
      rewards.push_back(daily->rewardItemInfo);
      if (type == ITEM_TYPE_DAY_PASS) about = text::of("banner_pass_daily", daily->day);
    }
    package_->setPath("Sprite" + pass.displayResource.str());
    showRewards(rewards);
    about_->setText(about);
  }

  void showBonus(const IAP_PACKAGE_INFO& package) {
    const ITEM_PACKAGE* contents = util::packageContents(package.rewardItemInfo);
    const int64_t diamonds = contents ? util::bonusDiamonds(contents->rewardItemInfo) : 0;
    bonus_->setActive(diamonds > 0);
    lblBonus_->setText(text::of("banner_mall_bonus", StringManager::GetStringThousandMarking(diamonds)));
  }

  // The page of a product that promotes one item, with a button of its own.
  void showPage(const MALL_INFO& product) {
    items::hide(goBannerDefault_);
    texBanner_->object().setActive(false);
    goTemplate_->setActive(true);
    auto& page = items::placed<BANNER_MALL_TEMPLATE>(*goTemplate_, BANNER_MALL_TEMPLATE::templatePath);
    page.ClickCallback = [this] { OnButton_btn_buyiap(); };
    page.Initialize(product);
  }

  void showImage(int32_t imageType, int32_t productID) {
    const auto* image = WebDataManager::instance().GetDisplayImageInfo(imageType, productID);
    texBanner_->object().setActive(image != nullptr);
    goBannerDefault_->setActive(true);
    if (image) TextureManager::instance().SetMallImage(*image, texBanner_, {}, goBannerDefault_);
  }

  // While a pass runs, its remaining time is shown. Shortly before its end it can be extended, and shows its
  // price.
  void showPass(const IAP_INFO& pass) {
    const int32_t type = pass.rewardItemInfo.reward_ItemType;
    const bool hasCards =
        type == ITEM_TYPE_SKILLCARD_SUBSCRIPTION || type == ITEM_TYPE_DAY_PASS_SKILLCARD_TERM;
    constexpr int32_t ofCards = 4, ofAdverts = 5;
    int32_t kind = global().privilegeInfo.daypass_iteminfoID;
    if (type == ITEM_TYPE_AD_FREE) kind = ofAdverts;
    if (hasCards) kind = ofCards;
    const int64_t window = shop::reminderTime(kind);
    const int64_t remain = shop::GetDayPassRemainTime(type);
    const bool isCanBuy = remain <= window;
    const std::string price = GetPriceTierString(pass.displayPrice);
    showWhatPassBrings(pass);
    goBtnBuyMonthly_->setActive(true);
    goBtnMonthlyDetail_->setActive(hasCards);
    goBtnMonthlyRemainTime_->setActive(isCanBuy && remain > 0);
    lblPriceMonthly_->setText(price);
    if (remain > 0)
      (isCanBuy ? lblMonthlyRemainTime_ : priceMonthlyTime_)
          .until(
              now() + remain,
              [](int64_t left) {
                return text::of("SHOP_DAYPASS_BUY_IMPOSSIBLE2", strings().TimeToStringKey(left, "", false));
              },
              [this] { select(selected_); });
    const bool isEnding = remain > 0 && remain < window;
    showImage(WebDataManager::GetImageType(bannerMall, isEnding ? ofEndingPasses : ofPasses), pass.productID);
  }

  // --- buying

  // If not, the player is told why.
  bool ProcessCanBuyIap() {
    const BannerOffer* offer = selectedOffer();
    if (!offer) return false;
    if (!offer->runs()) {
      PopupManager::ShowToastID("ERROR_INVALID_PROMOTION_CHARACTER");
      return false;
    }
    const IAP_PACKAGE_INFO* package = offer->_packageInfo;
    if (!package || !util::CheckSubDollarPricing(*package)) return false;
    if (util::vipGrade() >= offer->neededVip()) return true;
    const auto toShop = [] {
      GUIManager::Instance()->ClearAllPopup();
      global().ChangeScene(GameGlobal::SCENE::SCENE_SHOP);
    };
    PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                               .message = text::of("BANNER_MALL_VIP_LIMIT_BUY_ERROR"),
                               .okAction = toShop});
    return false;
  }

  void OnButton_btn_buyiap() {
    if (!ProcessCanBuyIap()) return;
    const BannerOffer offer = *selectedOffer();
    const IAP_PACKAGE_INFO& package = *offer._packageInfo;
    const std::string key = package.nameIndex.str();
    const int32_t from = _PopupInfo.gameLogEnter;
    shop::track(Event::BANNER_MALL_BUY_BUTTON, key, from);
    open({.popupType = PopupType::OKCANCEL,
          .message = util::withPrice(util::purchaseQuestion(text::of(package.nameIndex.view())),
                                     GetPriceTierString(package)),
          .arg = util::oddsOfContents(package.rewardItemInfo),
          .okActionGameLog =
              [=, &package](bool sawOdds) {
                shop::track(Event::BANNER_MALL_BUY_ITEM, key, from, sawOdds);
                if (offer._itemType == BannerOffer::ESCALATION)
                  util::BuyIAPPackage_Escalation(package, offer._escalationInfo.group,
                                                 offer._escalationInfo.group_seq);
                else
                  util::BuyIAPPackage(package);
              },
          .cancelActionGameLog =
              [=](bool sawOdds) { shop::track(Event::BANNER_MALL_CANCEL_BUY_ITEM, key, from, sawOdds); },
          .gameLogEnter = from});
  }

  void OnButton_btn_buySpecial() {
    if (!ProcessCanBuyIap()) return;
    const BannerOffer& offer = *selectedOffer();
    open({.popupType = PopupType::SPECIAL_SHOP_PURCHASE,
          .arg = SpecialPurchaseArg{offer._packageInfo, offer._eventCashShopInfo->productID}});
  }

  void OnButton_btn_buyMonthly() {
    const BannerOffer* offer = selectedOffer();
    if (!offer || !offer->_iapInfo) return;
    const IAP_INFO& pass = *offer->_iapInfo;
    if (!shop::CanBuyDayPass(pass.rewardItemInfo.reward_ItemType, pass.rewardItemInfo.reward_iteminfoID))
      return PopupManager::ShowToastID("s2114");
    open({.popupType = PopupType::OKCANCEL,
          .message = util::withPrice(util::buyQuestion(nameOf(pass)), GetPriceTierString(pass.displayPrice)),
          .arg = POPUP_common_popup_resize_yes_no::GACHA_INFO{._gachaId = pass.productID,
                                                              ._probOpenID = pass.probOpenID},
          .okAction = [&pass] { shop::DoPurchaseMarket(pass); }});
  }

  void OnButton_btn_monthlyDetail() {
    const BannerOffer* offer = selectedOffer();
    if (!offer || !offer->_iapInfo) return;
    const int32_t type = offer->_iapInfo->rewardItemInfo.reward_ItemType;
    if (const auto box = shop::cardBoxOf(*offer->_iapInfo)) {
      open({.popupType = PopupType::SKILLCARD_DAYPASS_INFO, .arg = OfferedCardsArg{type, {}, *box}});
    } else if (type == ITEM_TYPE_SKILLCARD_SUBSCRIPTION) {
      std::vector<int32_t> cards;
      for (const ListedIdRow& listed : tables()._listChangeSkill) cards.push_back(listed.id);
      if (!cards.empty())
        open(
            {.popupType = PopupType::SKILLCARD_DAYPASS_INFO, .arg = OfferedCardsArg{type, std::move(cards)}});
    }
  }

  static std::string at(const char* below) { return std::string("Right/selecte_item/") + below; }

  BannerMallArg::TAB_TYPE tabType_ = NONE;
  BannerOffers lstItemInfo_;
  int32_t selectedEItemCategory_ = BannerOffer::All;
  bool isSpecial_ = false, isNewComeback_ = false;
  size_t selected_ = 0;

  Rows<ITEM_banner_mall_list> list_{this, "LEFT/ScrollView", "Prefab/GUI/Lobby/BANNER_MALL_LIST",
                                    "LEFT/empty"};
  Part dropDownCtrl_{this, "LEFT/BannerMallDropDownCtrl"}, nothing_{this, "Right/empty"},
      noOffers_{this, "LEFT/empty"}, selectedPart_{this, "Right/selecte_item"}, desc_{this, "label_desc"};
  Part vipLimit_{this, at("vip_limit_label")}, goBtnBuy_{this, at("btn_purchase")},
      goBtnBuyIap_{this, at("btn_purchase_iap")},
      goBtnBeforeDiscountIap_{this, at("btn_purchase_iap/btn_prev_price")},
      bonus_{this, at("btn_purchase_iap/bonus")}, goBtnBuySpecial_{this, at("btn_purchase_free")},
      goBtnBuyMonthly_{this, at("btn_purchase_monthly")}, goBtnMonthlyDetail_{this, at("btn_monthly_detail")},
      goBtnMonthlyRemainTime_{this, at("tooltip_time")}, goBannerDefault_{this, at("img_default")},
      goTemplate_{this, at("template")};
  Label lblLimitVip_{this, at("vip_limit_label/Label")}, lblPriceIap_{this, at("btn_purchase_iap/lbl_price")},
      lblPriceBeforeDiscountIap_{this, at("btn_purchase_iap/btn_prev_price/lbl_price")},
      lblBonus_{this, at("btn_purchase_iap/bonus/lbl")},
      lblPriceBeforeDiscountSpecial_{this, at("btn_purchase_free/btn_prev_price/lbl_price")},
      lblPriceMonthly_{this, at("btn_purchase_monthly/lbl_price")}, about_{this, at("img_default/about")};
  Picture texBanner_{this, at("img")}, package_{this, at("img_default/package")};
  items::RewardSlots contents_{this, at("img_default/Grid/slot_{1..6}")};
  Bound<widget::Grid> contentsGrid_{this, at("img_default/Grid")};
  Countdown lblMonthlyRemainTime_{this, at("tooltip_time/label")},
      priceMonthlyTime_{this, at("btn_purchase_monthly/lbl_price")};  // until it can be extended
};
const Popup<POPUP_lobby_popup_banner_mall> mall{"POPUP_lobby_popup_banner_mall"};

// --- the special shop, where a package costs one event cash

class POPUP_popup_special_shop_purchase : public PopupWith<SpecialPurchaseArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    const auto worth = [](int64_t eventCash) {
      constexpr int32_t priceOfOne = 100;
      return GetPriceTierString(priceOfOne, int32_t(std::max<int64_t>(eventCash, 0)));
    };
    const int64_t held = global().WalletInfo.event_cash;
    lblEventShopPrice_->setText(worth(1));
    lblMyEventCash_->setText(worth(held));
    lblAfterMyEventCash_->setText(worth(held - 1));
    items::onTap(*goBtnBuy_, *this, [this] { start(buy(), "buy"); });
  }

 private:
  engine::Routine buy() {
    const SpecialPurchaseArg order = arg();
    if (!order.info || isBuying_) co_return;
    const std::string question = util::purchaseQuestion(text::of(order.info->nameIndex.view()));
    if (!co_await confirm(util::withPrice(question, text::of("banner_one_coupon")))) co_return;
    isBuying_ = true;
    const auto reply = co_await billing::SendGiveMeEventItem(order.productID);
    isBuying_ = false;
    if (!reply && reply.ReceivePacket) co_return;  // refused
    // After a lost answer it may be bought. The mall shows that, so nobody pays again from here.
    if (reply) PopupManager::ShowToastID("s_success_special_shop");
    Close();
  }

  bool isBuying_ = false;
  Part goBtnBuy_{this, "btn_purchase"};
  Label lblEventShopPrice_{this, "info_price/price/price"}, lblMyEventCash_{this, "info_cach/left/num"},
      lblAfterMyEventCash_{this, "info_cach/right/num"};
};
const Popup<POPUP_popup_special_shop_purchase> specialPurchase{"POPUP_popup_special_shop_purchase"};

}  // namespace
