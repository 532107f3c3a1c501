// The popups that offer a package after an upgrade: beside what is in it they show the item that it is for.
#include "app/game_global.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/offers/offer_payment.h"
#include "commerce/offers/smart_popup_store.h"
#include "commerce/shop/account_requests.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/cards/large_card.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/owned/character.h"
#include "items/owned/popup_stores.h"
#include "items/purchase_dialogs.h"
#include "net/messages/offers.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

using Ctrl = SmartPopupStoreCtrl;
using Package = Ctrl::Package;
using Rewards = std::vector<REWARD_ITEM_INFO>;
using items::Part;
using Label = Bound<widget::Label>;
using enum Define::ITEM_TYPE::Type;

constexpr int32_t none = -1;

// What the picture shows of an item that the package doesn't bring.
constexpr const char *possible = "offer_shows_possible", *owned = "offer_shows_owned";

OfferNames namesOf(const Package& package) {
  return {package.googleProductID.view(), package.appleProductID.view(), package.oneStoreProductID.view()};
}

billing::Purchase buy(const Package& package, int32_t targetItemID) {
  BillingItemInfo item = paymentFor(namesOf(package), package.displayPrice);
  item.smartPopupStoreID = package.id;
  item.smartPopupStoreTargetItemID = targetItemID;
  return TesslyBillingController::instance().BuyItem(std::move(item));
}

// --- what is in the package

struct ContentsArg {
  int32_t itemInfoID = none;  // the item for which the offer is made
  const Package* packageInfo = nullptr;
  Rewards rewardItemInfos = {};
};

struct SmartStoreInfoGridItem : ListRow<REWARD_ITEM_INFO> {
  void Show(const REWARD_ITEM_INFO& reward) override {
    ITEM_alltype_icon::at(*_icon).Initialize(reward);
    _nameLabel->setText(strings().GetItemCountString(reward, false));
  }
  Part _icon{this, "PI_ICON"};
  Label _nameLabel{this, "name"};
};

class POPUP_smart_store_info : public PopupWith<ContentsArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack();
    if (!arg().packageInfo) return Close();
    items::onTap(*cancel_, *this, [this] { Close(); });
    items::onTap(*buy_, *this, [this] { OnClick_Buy(); });
    price_->setText(
        GetPriceTierString(arg().packageInfo->displayPrice, arg().packageInfo->googleProductID.view()));
    rewards_.set(arg().rewardItemInfos);
    on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) {
      if (!hasArrived(namesOf(*arg().packageInfo))) return;
      NetworkProcess::Send_CG_USER_SMART_POPUPSTORE_LIST();
      Close();
    });
  }

 private:
  void OnClick_Buy() { buy(*arg().packageInfo, arg().itemInfoID); }

  Part buy_{this, "2_Button/buy"}, cancel_{this, "2_Button/cancel"};
  Label price_{this, "2_Button/buy/label"};
  Rows<SmartStoreInfoGridItem> rewards_{this, "ScrollView", "Prefab/GUI/SmartStore/SmartStoreInfoGridItem"};
};
const TemplateClass<SmartStoreInfoGridItem> contentsRow{"SmartStoreInfoGridItem", "SmartStoreInfoGridItem"};
const Popup<POPUP_smart_store_info> contentsPopup{"POPUP_smart_store_info"};

// --- the offers

template <class Arg>
class SmartOffer : public PopupWith<Arg> {
 public:
  void OnInitialized() override {
    PopupWith<Arg>::OnInitialized();
    const Package* package = this->arg().packageInfo;
    if (!package || !showItem()) return this->Close();
    this->InitBack([this] { this->start(CheckClose()); });
    title_->setText(titleText());
    const char* shown = hasBanner() ? nullptr : pictureShows();
    picture_->setText(shown ? text::of(shown) : "");
    contents_.set(contents());
    description_->setText(text::of(package->descStringIndex.view()));
    prePriceLabel_->setText(GetPriceTierString(package->beforeDisplayPrice));
    curPriceLabel_->setText(GetPriceTierString(package->displayPrice, package->googleProductID.view()));
    const int64_t diamonds = package->GetBonusCashValue();
    bonusGo_->setActive(diamonds > 0);
    bonusML_->setText(std::to_string(diamonds));
    items::onTap(*buy_, *this, [this] { OnBuy(); });
    clock_->setActive(package->limitSecond > 0);
    if (package->limitSecond > 0)
      left_.until(now() + package->limitSecond, Countdown::clock, [this] {
        PopupManager::ShowToastID("spot_sell_endtime_expire");
        leave();
      });
    on<P_GC_UPDATE_IAP_INFO>(*this, [this](const P_GC_UPDATE_IAP_INFO&) {
      if (hasArrived(namesOf(*this->arg().packageInfo))) leave();
    });
    NetworkProcess::Send_CG_USER_DISABLE_SMART_POPUPSTORE(package->id);
  }

 protected:
  virtual bool showItem() = 0;
  virtual std::string titleText() = 0;
  virtual const char* pictureShows() { return possible; }
  virtual int32_t target() = 0;   // the id of the item that the purchase is for
  virtual Rewards missing() = 0;  // listed before the package's own rewards
  virtual int32_t spotAfter() { return none; }
  // After a draw there may be an advert, but only on the screen of such items.
  static int32_t spotAfterDraw(int32_t occasion, SceneKind itemsScene) {
    return occasion == Ctrl::Get && global().isIn(itemsScene) ? int32_t(SpotAdsCtrl::GACHA_SHOP) : none;
  }
  virtual const char* closeQuestion() { return "SmartStore_alert"; }
  virtual void OnBuy() {
    this->openChild({.popupType = PopupType::SMART_STORE_INFO,
                     .arg = ContentsArg{target(), this->arg().packageInfo, contents()}});
  }

  bool hasBanner() { return this->arg().packageInfo->bannerID >= 1; }
  int32_t bannerOr(int32_t own) { return hasBanner() ? this->arg().packageInfo->bannerID : own; }

  void leave() {
    if (!this->isOpen()) return;
    const int32_t spot = spotAfter();
    this->Close();
    if (spot != none) spotAds().CheckSpotAds(spot, 1);
  }

  Part place_{this, "item"};

 private:
  engine::Routine CheckClose() {
    if (co_await this->confirm(text::of(closeQuestion()))) leave();
  }
  Rewards contents() {  // but for the diamonds, which stand on the button
    Rewards all = missing();
    for (const REWARD_ITEM_INFO& item : this->arg().packageInfo->GetRewardItemInfos())
      if (item.reward_ItemType > 0) all.push_back(item);
    return all;
  }

  Label title_{this, "Anchor/title/label"}, picture_{this, "shown"}, description_{this, "info/Label"},
      prePriceLabel_{this, "Button_Buy/btn_prev_price/lbl_price"},
      curPriceLabel_{this, "Button_Buy/lbl_price"}, bonusML_{this, "Button_Buy/bonus/lbl"};
  Part buy_{this, "Button_Buy"}, bonusGo_{this, "Button_Buy/bonus"}, clock_{this, "limit"};
  Countdown left_{this, "limit/time"};
  Rows<SmartStoreInfoGridItem> contents_{this, "contents", "content"};
};

class POPUP_smart_store_new_character : public SmartOffer<CharacterOfferArg> {
 protected:
  bool showItem() override {
    const auto& [occasion, package, own, stone] = arg();
    const bool isFull = occasion == Ctrl::Enchant || (hasBanner() && occasion == Ctrl::Get);
    const int32_t id = bannerOr(own.iteminfo_char_ID);
    const int32_t grade = hasBanner() ? package->bannerGrade : own.grade + (occasion == Ctrl::GradeUp);
    if (!tables().GetItemInfo<ITEM_CHARACTER>(id)) return false;
    const int32_t level = isFull ? Character::ExpToLevel(id, grade, Character::MaxExp(id, grade)) : 1;
    items::embed<POPUP_complete_popup_character_alert_info>(
        *place_, "Prefab/COMPLETE_POPUP_CHARACTER_ALERT_INFO", CharacterArgData{id, grade, level});
    return true;
  }
  std::string titleText() override {
    return text::of(arg().eState == Ctrl::GradeUp ? "SmartStore_Char_Upgrade_Title"
                                                  : "SmartStore_Char_Enchant_Title");
  }
  const char* pictureShows() override {
    return arg().eState == Ctrl::Enchant || arg().eState == Ctrl::GradeUp ? possible : owned;
  }
  int32_t target() override { return bannerOr(arg().userItemCharacter.iteminfo_char_ID); }
  Rewards missing() override {
    return arg().eState == Ctrl::GradeUp ? Rewards{{ITEM_TYPE_CHARACTER, arg().evolveID, 3}} : Rewards();
  }
  int32_t spotAfter() override {
    const int32_t occasion = arg().eState;
    if (occasion == Ctrl::Enchant || occasion == Ctrl::GradeUp) return SpotAdsCtrl::CHAR_ENCHANT;
    if (occasion == Ctrl::Transcend) return SpotAdsCtrl::CHAR_TRSD;
    return spotAfterDraw(occasion, SCENE::SCENE_CHARACTER);
  }
};

class POPUP_smart_store_new_dice : public SmartOffer<DiceOfferArg> {
 public:
  static int32_t GetNextGrade(int32_t grade) { return grade + 1; }

 protected:
  bool showItem() override {
    if (!arg().itemDiceInfo) return false;
    const int32_t grade = hasBanner() ? arg().packageInfo->bannerGrade : GetNextGrade(arg().diceGrade);
    if (!tables().GetItemInfo<ITEM_DICE>(target())) return false;
    items::embed<POPUP_common_popup_dice_info>(*place_, "Prefab/COMMON_POPUP_DICE_INFO",
                                               OwnedDiceArg{items::diceToShow(target(), grade)});
    return true;
  }
  std::string titleText() override { return text::of("SmartStore_Dice_Upgrade_Title"); }
  int32_t target() override { return bannerOr(arg().itemDiceInfo->itemInfoID); }
  Rewards missing() override {
    if (hasBanner()) return {};
    const int32_t id = arg().itemDiceInfo->itemInfoID;
    return {{ITEM_TYPE_DICE_DUST, tables().GetDiceDustItemInfoID(id),
             tables().GetDiceEnchantDustNeedValue(id, GetNextGrade(arg().diceGrade))}};
  }
};

class POPUP_smart_store_new_goods : public SmartOffer<GoodsOfferArg> {
 protected:
  bool isTrial() { return arg().eState == Ctrl::Trial; }
  const ITEM_GOODS* kit() {
    return arg().eState == Ctrl::GradeUp ? arg().itemGoodsMaxFixedSmeltKit : nullptr;
  }

  bool showItem() override {
    const int32_t occasion = arg().eState;
    if (hasBanner() && occasion == Ctrl::Transcend) MLog::Log("CreateGoods cannot");
    USER_ITEM_GOODS shown;
    shown.iteminfo_ID = kit() && !hasBanner() ? kit()->fixedSmeltResultID : target();
    shown.grade = hasBanner() ? arg().packageInfo->bannerGrade : arg().userItemGoods.grade;
    if (!hasBanner() && occasion == Ctrl::Transcend)
      shown.transcend_grade = arg().userItemGoods.transcend_grade;
    if (!isTrial() && (hasBanner() || occasion != Ctrl::GradeUp))
      shown.exp = Goods::MaxExp(shown.iteminfo_ID);
    goods_ = Goods::Create(shown);
    if (!goods_) return false;
    ITEM_goods_small_list::at(*place_).OnInitialized(goods_, true, false);
    name_->setText(goods_->_name());
    about_->setText(goods_->_desc());
    uses_->setText(strings().GetGoodsActiveCount(goods_->_id(), goods_->_activeCount()));
    return true;
  }
  std::string titleText() override {
    if (isTrial()) return text::of(arg().packageInfo->nameStringIndex.view(), goods_->_name());
    if (arg().eState == Ctrl::GradeUp) return text::of("SmartStore_Goods_Upgrade_Title");
    return text::of(arg().eState == Ctrl::Transcend ? "SmartStore_Goods_Transcend_Title"
                                                    : "SmartStore_Goods_Enchant_Title");
  }
  const char* pictureShows() override {
    if (isTrial()) return nullptr;
    return arg().eState == Ctrl::Transcend ? owned : possible;
  }
  int32_t target() override { return bannerOr(arg().userItemGoods.iteminfo_ID); }
  Rewards missing() override { return kit() ? Rewards{{ITEM_TYPE_GOODS, kit()->itemInfoID, 1}} : Rewards(); }
  int32_t spotAfter() override {
    const int32_t occasion = arg().eState;
    if (occasion == Ctrl::Enchant) return SpotAdsCtrl::GOODS_ENCHANT;
    if (occasion == Ctrl::Transcend) return SpotAdsCtrl::GOODS_TRSD;
    return spotAfterDraw(occasion, SCENE::SCENE_GOODS);
  }
  const char* closeQuestion() override {
    return isTrial() ? "play_limit_goods_close_pop_desc" : SmartOffer::closeQuestion();
  }
  void OnBuy() override {
    if (isTrial())
      start(TrialGoodsBuyItem());
    else
      SmartOffer::OnBuy();
  }

 private:
  engine::Routine TrialGoodsBuyItem() {
    const auto& package = *arg().packageInfo;
    const std::string price = GetPriceTierString(package.displayPrice, package.googleProductID.view());
    if (!co_await confirm(util::withPrice(text::of("play_limit_goods_pack_buy", goods_->_name()), price)))
      co_return;
    const auto purchase = buy(package, arg().userItemGoods.iteminfo_ID);
    TesslyBillingController::instance().start(withdraw(package.id, purchase));
    leave();
  }

  // What was bought is not offered again.
  static engine::Routine withdraw(int32_t offer, billing::Purchase purchase) {
    if (co_await purchase == billing::Outcome::notBought) co_return;
    NetworkProcess::Send_CG_USER_DISABLE_POPUPSTORE(offer);
    NetworkProcess::Send_CG_USER_POPUPSTORE_LIST();
  }

  std::shared_ptr<Goods> goods_;
  Label name_{this, "goods_name"}, about_{this, "goods_label"}, uses_{this, "goods_activeCount"};
};

class POPUP_smart_store_new_skillcard : public SmartOffer<SkillCardOfferArg> {
 protected:
  bool showItem() override {
    const auto& [occasion, package, own, kit] = arg();
    if (hasBanner() && occasion == Ctrl::Transcend) MLog::Log("CreateSkillCard cannot");
    USER_ITEM_SKILL shown;
    shown.iteminfo_skill_ID = target();
    if (hasBanner())
      shown.grade = package->bannerGrade;
    else if (occasion == Ctrl::GradeUp)
      shown.iteminfo_skill_ID = kit;
    else if (occasion == Ctrl::Transcend)
      shown.transcendExp = own.transcendExp;
    else
      shown = own;
    const auto card = SkillCard::Create(shown);
    if (!card) return false;
    ITEM_skillcard_large_list_new::at(*place_).Initialize(card);
    return true;
  }
  std::string titleText() override {
    if (arg().eState == Ctrl::GradeUp) return text::of("SmartStore_Skill_Upgrade_Title");
    return text::of(arg().eState == Ctrl::Transcend ? "SmartStore_Skill_Transcend_Title"
                                                    : "SmartStore_Skill_Enchant_Title");
  }
  const char* pictureShows() override { return arg().eState == Ctrl::GradeUp ? nullptr : owned; }
  int32_t target() override { return bannerOr(arg().userItemSkill.iteminfo_skill_ID); }
  Rewards missing() override {
    return arg().eState == Ctrl::GradeUp ? Rewards{{ITEM_TYPE_SKILLCARD, arg().maxEditionKitItemInfoID, 1}}
                                         : Rewards();
  }
  int32_t spotAfter() override {
    const int32_t occasion = arg().eState;
    if (occasion == Ctrl::Enchant) return SpotAdsCtrl::SKILL_ENCHANT;
    if (occasion == Ctrl::Transcend) return SpotAdsCtrl::SKILLCARD_TRSD;
    if (occasion == Ctrl::Mix) return SpotAdsCtrl::SKILL_MIX;
    return spotAfterDraw(occasion, SCENE::SCENE_SKILL);
  }
};

const Popup<POPUP_smart_store_new_character> characters{"POPUP_smart_store_new_character"};
const Popup<POPUP_smart_store_new_dice> dice{"POPUP_smart_store_new_dice"};
const Popup<POPUP_smart_store_new_goods> goods{"POPUP_smart_store_new_goods"};
const Popup<POPUP_smart_store_new_skillcard> cards{"POPUP_smart_store_new_skillcard"};

}  // namespace
