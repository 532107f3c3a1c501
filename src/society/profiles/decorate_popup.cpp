#include "app/game_global.h"
#include "commerce/shared/mall_rules.h"
#include "core/item_terms.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "items/owned/wallet_rules.h"
#include "items/wallet_checks.h"
#include "net/messages/decoration.h"
#include "net/messages/login.h"
#include "net/messages/owned_items.h"
#include "rules/alert_marks.h"
#include "rules/worn_decorations.h"
#include "society/profiles/decorate_row.h"
#include "society/profiles/decoration_requests.h"
#include "text/money_texts.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/yes_no_dialog.h"

namespace {

using Deco = Define::DECO_TYPE;
using Type = Define::ITEM_TYPE;

const OtherItem* owned(int32_t id) { return inventory().GetOtherItem(Type::ITEM_TYPE_DECORATION, id); }

// Whether the player wears the decoration. For the default one a server may send its id, or none. An owned
// copy of the default has the same id.
bool isWorn(const DecorateData& entry) {
  const int32_t worn = ownDecoration(entry.DecoType);
  if (worn < 1) return entry.isDefault;
  return entry.Id == worn && (!entry.isDefault || !owned(worn));
}

class POPUP_common_popup_decorate : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void collectDecorations();
  void collectFlags();
  void collectLadderRewards();
  void showType(int32_t type);
  void UpdateOrdered();
  void Refresh();
  void OnItemClick(const DecorateData& entry);
  void askToRenew(int32_t itemId);
  void OnApply();
  void ChangeNationalFlag(const DecorateData& entry);

  Rows<ITEM_decorate> rows_{this, "ScrollView", "Prefab/ITEM_DECORATE"};
  items::Part dropDown_{this, "drop_down"}, applyLock_{this, "btn_apply/backgorund/bg_black"},
      priceLock_{this, "btn_apply_price/backgorund/bg_black"}, guide_{this, "icon_info"};
  Bound<widget::Button> applyButton_{this, "btn_apply"}, priceButton_{this, "btn_apply_price"};
  Bound<widget::Texture> priceIcon_{this, "btn_apply_price/price/icon"};
  Bound<widget::Label> priceText_{this, "btn_apply_price/price/label"};

  std::map<int32_t, std::vector<DecorateData>> entries_;  // by kind
  std::set<int32_t> bestDamageDecoItems_;                 // the rewards of the best damage's ladder
  int32_t selectedType_ = Deco::BACKGROUND;
  size_t selectedIndex_ = 0;
};

const Popup<POPUP_common_popup_decorate> registered{"POPUP_common_popup_decorate"};

void POPUP_common_popup_decorate::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  collectDecorations();
  collectFlags();
  collectLadderRewards();
  for (const auto* button : {&applyButton_, &priceButton_})
    (*button)->clicked.set(*this, &POPUP_common_popup_decorate::OnApply);
  items::onTap(*guide_, *this, [this] { open({.popupType = PopupType::LOBBY_DECORATE_GUIDE}); });
  dropDown_->getOrAdd<ITEM_decorate_drop_down>().Initialize([this](int32_t type) { showType(type); });
  rows_.tapped = [this](const DecorateData& entry) { OnItemClick(entry); };
  rows_.decorate = [this](ITEM_decorate& row) {
    const DecorateData& entry = row.item();
    const OtherItem* item = entry.DecoType == Deco::MCC ? nullptr : owned(entry.Id);
    row.mark(size_t(row.index()) == selectedIndex_, isWorn(entry));
    row.setLimitTime(item && !entry.isDefault && item->limittime > 0 ? item->limittime : -1);
  };

  on<P_GC_DECO_EQUIP>(*this, [this](const P_GC_DECO_EQUIP&) { showType(selectedType_); });
  on<P_GC_UPDATE_USER_MCC>(*this, [this](const P_GC_UPDATE_USER_MCC&) { showType(selectedType_); });
  on<P_GC_DECO_MONTHLY_FREE>(*this, [this](const P_GC_DECO_MONTHLY_FREE&) { Refresh(); });
  // A decoration was renewed.
  on<P_GC_UPDATE_OTHER_ITEM>(*this, [this](const P_GC_UPDATE_OTHER_ITEM&) { Refresh(); });

  showType(Deco::BACKGROUND);
}

// The first row of a kind is its default. The others are shown once they are owned.
void POPUP_common_popup_decorate::collectDecorations() {
  for (const DECORATION_ITEM_DATA& row : tables().DecorationItems) {
    if (row.type == Deco::BLACK_CARD || row.type == Deco::MCC) continue;
    const bool isDefault = !entries_.contains(row.type);
    std::vector<DecorateData>& list = entries_[row.type];
    const DecorateData entry{row.type, row.id, std::string(row.IconPath()), row.itemName.str(), row.id};
    if (isDefault) {
      list.push_back(entry);
      list.back().isDefault = true;
    }
    if (const OtherItem* item = owned(row.id)) {
      list.push_back(entry);
      list.back().SortOrder = item->seq;
    } else {
      util::UpdateDecorateNotify(row.id, false);  // it may have gone before it was looked at
    }
  }
}

void POPUP_common_popup_decorate::collectFlags() {
  std::vector<DecorateData>& flags = entries_[Deco::MCC];
  for (const NationalFlagInfo& flag : tables()._dicNationalFlag)
    flags.push_back(
        {Deco::MCC, flag.flagID, "Sprite" + flag.resourcePath.str(), flag.stringIndex.str(), flag.flagID});
  // The first one stands where other kinds have their default.
  if (!flags.empty()) flags.front().SortOrder = std::numeric_limits<int64_t>::max();
}

void POPUP_common_popup_decorate::collectLadderRewards() {
  for (const auto& season : tables().LadderRankScoreReward.groups())
    for (const LADDER_RANK_SCORE_REWARD& row : tables().LadderRankScoreReward.find(season.key))
      for (const REWARD_ITEM_INFO& reward : row.rewardItemInfo)
        if (reward.reward_ItemType == Type::ITEM_TYPE_DECORATION)
          bestDamageDecoItems_.insert(reward.reward_iteminfoID);
}

void POPUP_common_popup_decorate::showType(int32_t type) {
  selectedType_ = type;
  selectedIndex_ = 0;
  UpdateOrdered();
  rows_.set(entries_[type]);
  Refresh();
}

// What is worn comes first, then the default, then the newest.
void POPUP_common_popup_decorate::UpdateOrdered() {
  std::ranges::stable_sort(entries_[selectedType_], std::greater(), [](const DecorateData& entry) {
    return std::tuple(isWorn(entry), entry.isDefault, entry.SortOrder);
  });
}

void POPUP_common_popup_decorate::Refresh() {
  const std::vector<DecorateData>& list = entries_[selectedType_];
  dropDown_->getOrAdd<ITEM_decorate_drop_down>().Refresh(selectedType_);
  rows_.refresh();
  if (selectedIndex_ >= list.size()) return;
  const DecorateData& entry = list[selectedIndex_];
  const bool isFlag = selectedType_ == Deco::MCC, hasCountry = global().OwnerInfo.mcc > 0;
  applyLock_->setActive(isWorn(entry));
  applyButton_->object().setActive(!isFlag || !hasCountry);
  priceButton_->object().setActive(isFlag && hasCountry);
  if (!isFlag) return;
  const int64_t price = hasCountry ? flagPrice() : 0;
  const NationalFlagInfo* flag = tables()._dicNationalFlag.find(entry.Id);
  priceIcon_->setPath(StringManager::GetTextureNameFromItemType(Type::ITEM_TYPE_TOPAZ, 0));
  priceText_->setText(!hasCountry || !flag || flag->mcc == global().OwnerInfo.mcc ? "-"
                                                                                  : std::to_string(price));
  priceLock_->setActive(!util::CheckWalletCost(Type::ITEM_TYPE_TOPAZ, price));
}

void POPUP_common_popup_decorate::OnItemClick(const DecorateData& entry) {
  const auto index = rows_.find(
      [&](const DecorateData& one) { return one.Id == entry.Id && one.isDefault == entry.isDefault; });
  if (!index) return;
  if (entry.DecoType != Deco::MCC) util::UpdateDecorateNotify(entry.Id, false);
  if (*index == selectedIndex_) return;
  if (entry.DecoType != Deco::MCC) {
    const OtherItem* item = entry.isDefault ? nullptr : owned(entry.Id);
    if (item && hasEnded(item->limittime)) return askToRenew(entry.Id);
  }
  selectedIndex_ = *index;
  Refresh();
}

// Asks whether to renew a decoration whose time is over. That costs Vey, of which enough to play with must be
// left. Some can't be renewed, which the player is told.
void POPUP_common_popup_decorate::askToRenew(int32_t itemId) {
  if (bestDamageDecoItems_.contains(itemId)) {
    PopupManager::ShowToastID("Strongest_Blow_duration");
    return;
  }
  const auto* terms =
      data::firstWhere(tables().DecorationMonthlyFree.find(Deco::BLACK_CARD),
                       [itemId](const DECORATION_MONTHLY_FREE& row) { return row.itemID == itemId; });
  if (!terms) return PopupManager::ShowToastID("termTimeLimitOver");
  const int64_t cost = terms->cost * Define::ONE_HUNDRED_MILLION;
  const int64_t kept = util::veyLimits().flagship_Mininum;
  open({.popupType = PopupType::OKCANCEL,
        .message = text::of("payment_monthly_fee_desc", MoneyTexts::GetStringFromMoney(kept)),
        .okBtnName = MoneyTexts::GetStringFromMoney(cost),
        .arg = POPUP_common_popup_resize_yes_no::DECO_MONTHLY(),
        .okAction = [total = kept + cost, type = terms->decoTypeGroup] {
          if (util::CheckWallet(Type::ITEM_TYPE_VEY, total)) NetworkProcess::Send_CG_DECO_MONTHLY_FREE(type);
        }});
}

void POPUP_common_popup_decorate::OnApply() {
  const std::vector<DecorateData>& list = entries_[selectedType_];
  if (selectedIndex_ >= list.size()) return;
  const DecorateData& entry = list[selectedIndex_];
  if (selectedType_ == Deco::MCC) return ChangeNationalFlag(entry);
  if (applyLock_->active()) return;
  const OtherItem* item = entry.isDefault ? nullptr : owned(entry.Id);
  NetworkProcess::Send_CG_DECO_EQUIP(selectedType_, item ? item->seq : 0);
}

void POPUP_common_popup_decorate::ChangeNationalFlag(const DecorateData& entry) {
  if (const NationalFlagInfo* flag = tables()._dicNationalFlag.find(entry.Id))
    askToChangeCountry(*this, flag->mcc);
}

// --- its explanation, and a background in full size

class POPUP_lobby_popup_decorate_guide : public POPUP_GuideBase {};
const Popup<POPUP_lobby_popup_decorate_guide> guide{"POPUP_lobby_popup_decorate_guide"};

class POPUP_shop_popup_preview_info : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    const DECORATION_ITEM_DATA* row = tables().DecorationItems.find(arg());
    picture_->object().setActive(row);
    behind_->object().setActive(row);
    if (!row) return;
    picture_->setPath(row->resourcePaths[0].str());
    behind_->setPath(row->resourcePaths[1].str());
  }

 private:
  Bound<widget::Texture> picture_{this, "guide_img/lobby_bg"}, behind_{this, "guide_img/behind"};
};
const Popup<POPUP_shop_popup_preview_info> preview{"POPUP_shop_popup_preview_info"};

}  // namespace
