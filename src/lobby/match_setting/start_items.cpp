// The start items of a match, which are bought for it or come from the player's stock.
#include "app/application.h"
#include "app/privileges.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/start_item.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/mall_price.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "lobby/match_setting/kept_choice.h"
#include "lobby/match_setting/setting_sections.h"
#include "match/entry/match_making.h"
#include "rules/dice_grades.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "widgets/texture.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

constexpr size_t slotCount = 3;

const KeptChoice choices{"USE_INSTANCE_", true};

// What one slot offers to this player.
struct Offer {
  static Offer of(size_t slot);
  bool isSecondDice() const { return _ItemInfoID == StartItem::secondDice; }
  bool isLocked() const { return _ItemInfoID == -1; }
  bool isFree() const { return privilegeInfo().freeInstanceItemIAP && !isSecondDice(); }
  bool mustBeBought() const { return !isFree() && _Count < 1; }
  int64_t cost() const { return mustBeBought() ? _Price : 0; }

  const ITEM_INSTANCE* shown = nullptr;  // none: no grade offers anything here
  int32_t _ItemInfoID = -1;
  int32_t opensAtGrade = 0;
  int32_t _PriceType = 0, _Count = 0;
  int64_t _Price = 0, _OtherItemSeq = -1;
};

Offer Offer::of(size_t slot) {
  constexpr int32_t type = Define::ITEM_TYPE::ITEM_TYPE_INSTANCE;
  const VIP_INFO* own = global().curUserVipInfo;
  const auto offers = [&](const VIP_INFO& grade) {
    return grade.instanceItem[slot].iteminfoID_instance != -1;
  };
  const VIP_INFO* offering = own && offers(*own) ? own : data::firstWhere(tables()._vipInfoList, offers);
  Offer offer;
  if (offering)
    offer.shown = tables()._itemInstanceMap.find(offering->instanceItem[slot].iteminfoID_instance);
  if (!offer.shown) {
    engine::logError("get displayItemInfoID failed. slot num : " + std::to_string(slot));
    return offer;
  }
  const int32_t id = offer.shown->itemInfoID;
  const VIP_ITEM_INSTANCE_INFO& terms = (own ? own : offering)->instanceItem[slot];
  offer._PriceType = terms.sell_ItemType;
  offer._Price = terms.sell_value;
  offer._Count = inventory().GetOtherItemCount(type, id);
  offer.opensAtGrade = offering->grade;
  if (offering == own || offer._Count > 0 || privilegeInfo().freeInstanceItemIAP) offer._ItemInfoID = id;
  if (const OtherItem* stock = inventory().GetOtherItem(type, id)) offer._OtherItemSeq = stock->seq;
  return offer;
}

Refusal whyNotChoose(const Offer& offer) {
  const USER_EQUIP_INFO& equip = global().EquipInfo;
  if (!offer.isSecondDice()) return offer.isLocked() ? Refusal::silent() : Refusal();
  if (equip.secondDice.iteminfo_dice_ID < 1) return Refusal::toast("need_equip_second_dice");
  if (equip.secondDice.ShownGrade() < leastSecondDiceGrade) return Refusal::toast("lack_second_dice_grade");
  if (!util::IsEnableHiddenDiceEquip(equip.dice.enchant_value)) return Refusal::toast("lack_main_dice_grade");
  return offer.isLocked() ? Refusal::silent() : Refusal();
}

// Whether a shortcut has led to this raid and has not ended yet. It then goes on from here, and the item for
// the second dice is not chosen by itself.
bool isShortcutWaiting(const MatchChoice& choice) {
  constexpr int32_t awaitedValue = 5;  // the shortcut goes on only with a main dice improved just so far
  const USER_EQUIP_INFO& equip = global().EquipInfo;
  return choice._playType == Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL &&
         equip.dice.enchant_value == awaitedValue && equip.secondDice.iteminfo_dice_ID > 0 &&
         DirectMoveManager::Instance().HasWork();
}

class SlotItem : public engine::Component {
 public:
  void SetSlot(const Offer& offer);
  void SetSelected(bool on) { goSelected_->setActive(on); }
  void SetArrow(bool on) { goArrow_->setActive(on); }
  std::function<void()> advertChanged;

 private:
  void showAdvert();

  Bound<widget::Texture> texImg_{this, "Texture"}, texPriceIcon_{this, "price/ico"};
  Label lblName_{this, "Label"}, lblCount_{this, "count/Label"}, lblPrice_{this, "price/Label"},
      lblLockDesc_{this, "lock/Label"};
  Part goCount_{this, "count"}, goPrice_{this, "price"}, goFree_{this, "free"}, goSelected_{this, "select"},
      goArrow_{this, "ico_arrow"}, goLock_{this, "lock"};
  AdvertButton advert_{this, "btn_ad", {.path = "btn_ad/lock", .notice = nullptr}};
};

void SlotItem::SetSlot(const Offer& offer) {
  object().setActive(offer.shown != nullptr);
  if (!offer.shown) return;
  texImg_->setPath(
      StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, offer.shown->displayResource));
  lblName_->setText(text::of(offer.shown->nameIndex));
  goLock_->setActive(offer.isLocked());
  lblLockDesc_->setText(text::of("s_viplevel4", offer.opensAtGrade));
  goFree_->setActive(offer.isFree());
  goCount_->setActive(!offer.isFree() && offer._Count > 0);
  lblCount_->setText(text::format("x{0}", offer._Count));
  goPrice_->setActive(offer.mustBeBought() && !offer.isLocked());
  lblPrice_->setText(text::format("{0:N0}", offer._Price));
  if (goPrice_->active())
    texPriceIcon_->setPath(StringManager::GetTextureNameFromItemType(offer._PriceType, 0));
  advert_->setActive(offer.isLocked() && AdsManager::CanAds(ADVERTISING_TYPE::AD_INSTANCE));
  if (advert_->active()) showAdvert();
}

void SlotItem::showAdvert() {
  constexpr int32_t kind = ADVERTISING_TYPE::AD_INSTANCE;
  advert_.refresh(tables().GetAdsInfo(kind), advertChanged);
  items::setTouchable(*advert_, !advert_.isLocked());
  advert_.onTap([this] { AdsManager::watch(*this, kind, [this](const auto&) { advertChanged(); }); });
}

class GUIStartItemInfo : public SettingSection {
 public:
  void Initialize() override;
  void Refresh(const MatchChoice&) override;
  bool ProcessCanStart() override;
  void Register() override;

 private:
  SlotItem& slot(size_t index) const { return slotItems_[index]->getOrAdd<SlotItem>(); }
  void ProcessItemClick(size_t index);
  void setSlots();
  void describe(size_t index);
  void SetPrice();
  void remember();
  void keepAsShown();

  BoundList<engine::Object> slotItems_{this, "basic/item/item{1..3}"};
  Label lblTotalPrice_Gold_{this, "basic/price/lb_price"}, lblDesc_{this, "item_info/Label"},
      owned_{this, "basic/price/only_gold/lb_owned"};
  std::array<Offer, slotCount> offers_;
  Picker<size_t> chosen_{slotCount};
  bool beginsEmpty_ = false;  // with the lesson: nothing is chosen but by the player
};
const SectionAt<GUIStartItemInfo> section{SectionOrder::startItems, "START_ITEM"};

void GUIStartItemInfo::Initialize() {
  chosen_.whyNot = [this](size_t index) { return whyNotChoose(offers_[index]); };
  chosen_.changed = [this] { SetPrice(); };
  for (size_t i = 0; i < slotCount; ++i) {
    items::onTap(*slotItems_[i], *this, [this, i] { ProcessItemClick(i); });
    slot(i).advertChanged = [this] { setSlots(); };
  }
}

void GUIStartItemInfo::setSlots() {
  for (size_t i = 0; i < slotCount; ++i) {
    offers_[i] = Offer::of(i);
    slot(i).SetSlot(offers_[i]);
  }
}

void GUIStartItemInfo::Refresh(const MatchChoice& choice) {
  const bool isTaught = IsGuideTutorialInProcess();
  const bool isLedOn = !isTaught && isShortcutWaiting(choice);
  beginsEmpty_ = beginsEmpty_ || isTaught;
  setSlots();
  if (isTaught) keepAsShown();
  std::vector<size_t> wanted;
  for (size_t i = 0; i < slotCount; ++i) {
    const Offer& offer = offers_[i];
    // The second dice's item is never bought unasked.
    const bool isWanted = beginsEmpty_           ? chosen_.contains(i)
                          : offer.isSecondDice() ? offer._Count > 0 && !isLedOn
                                                 : choices.holds(i, offer.cost());
    if (isWanted) wanted.push_back(i);
  }
  chosen_.clear();
  chosen_.fill(wanted);
  describe(chosen_.empty() ? 0 : chosen_.items().back());
  if (isLedOn) DirectMoveManager::Instance().DoWork();
}

void GUIStartItemInfo::describe(size_t index) {
  for (size_t i = 0; i < slotCount; ++i) slot(i).SetArrow(i == index);
  lblDesc_->setText(offers_[index].shown ? text::of(offers_[index].shown->descIndex) : "");
}

void GUIStartItemInfo::ProcessItemClick(size_t index) {
  describe(index);
  chosen_.toggle(index);
  choices.choose(index, chosen_.contains(index), offers_[index].cost());  // also of an item which is refused
  remember();
}

// What was offered and left out stays out next time.
void GUIStartItemInfo::remember() {
  for (size_t i = 0; i < slotCount; ++i)
    if (!offers_[i].isLocked() && !offers_[i].isSecondDice())
      choices.keep(i, chosen_.contains(i), offers_[i].cost());
}

// Whoever closes the first popup without a choice finds the items as they have left them.
void GUIStartItemInfo::keepAsShown() {
  for (size_t i = 0; i < slotCount; ++i)
    if (!offers_[i].isLocked() && !choices.isKnown(i))
      choices.choose(i, chosen_.contains(i), offers_[i].cost());
}

void GUIStartItemInfo::SetPrice() {
  int64_t total = 0;
  for (size_t i = 0; i < slotCount; ++i) {
    slot(i).SetSelected(chosen_.contains(i));
    if (chosen_.contains(i) && !offers_[i].isSecondDice()) total += offers_[i].cost();
  }
  const int64_t gold = global().WalletInfo.gold_value;
  lblTotalPrice_Gold_->setText(text::format("{0:N0}", total));
  lblTotalPrice_Gold_->setColor(util::priceColor(gold >= total));
  owned_->setText(text::of("setting_you_have", text::format("{0:N0}", gold)));
}

bool GUIStartItemInfo::ProcessCanStart() {
  std::vector<std::pair<int32_t, int64_t>> bills;  // by currency, in the order of the slots
  for (size_t i = 0; i < slotCount; ++i) {
    const Offer& offer = offers_[i];
    if (!chosen_.contains(i) || !offer.mustBeBought()) continue;
    const auto bill = std::ranges::find(bills, offer._PriceType, &std::pair<int32_t, int64_t>::first);
    if (bill == bills.end())
      bills.emplace_back(offer._PriceType, offer._Price);
    else
      bill->second += offer._Price;
  }
  return std::ranges::all_of(bills,
                             [](const auto& bill) { return util::CheckWallet(bill.first, bill.second); });
}

void GUIStartItemInfo::Register() {
  auto& taken = matchMaking()._curInstanceDic;
  taken.clear();
  remember();
  for (const size_t index : chosen_.items()) {
    const Offer& offer = offers_[index];
    const bool isOwned = !offer.isFree() && offer._Count > 0;
    taken[static_cast<int32_t>(index)] = {isOwned, isOwned ? offer._OtherItemSeq : offer._ItemInfoID};
  }
}

}  // namespace
