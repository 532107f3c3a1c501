#include "missions/board/level_rows.h"

#include "app/game_global.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/purchase_dialogs.h"
#include "missions/board/level_package.h"
#include "missions/board/mission_popup.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using Row = Mission_LevelUpPackageList;
using Page = Mission_LevelUpPackage;

namespace {

const TemplateClass<Row> row{"Mission_LevelUpPackageList", "COMMON_POPUP_MISSION_LEVEL_LIST"};
const engine::ComponentClass<Page> page{"Mission_LevelUpPackage"};

}  // namespace

bool Row::IsIng(const LEVELUP_PACKAGE_INFO& row) {
  const USER_MISSION_INFO* progress = util::progressOf(row);
  return global().GetMyLevel() < row.level && (!progress || progress->cval == 0);
}

bool Row::IsComplete(const LEVELUP_PACKAGE_INFO& row) {
  const USER_MISSION_INFO* progress = util::progressOf(row);
  return !IsIng(row) && progress && progress->rval;
}

void Row::Show(const LEVELUP_PACKAGE_INFO& row) {
  const bool isSold = row.purchase != 0;
  normalGo_->setActive(!isSold);
  specialGo_->setActive(isSold);
  buttonLockGo_->setActive(isSold && !util::IsLevelUpPackagePurchase());
  nameML_->setText(text::of("levelup_mission_level", row.level));
  desML_->setText(strings().GetItemCountString(row.rewardItemInfo, false));
  ITEM_alltype_icon::at(*icon_).Initialize(row.rewardItemInfo);
  buttonOnGo_->setActive(CanReceive(row));
  buttonOffGo_->setActive(IsIng(row));
  buttonCompleteGo_->setActive(IsComplete(row));
  items::onTap(*touch_, *this, [this] { take(); });
}

void Row::take() {
  const LEVELUP_PACKAGE_INFO row = item();
  auto* popup = items::hostOf<POPUP_common_popup_mission>(*this);
  if (!popup || !CanReceive(row)) return;
  if (row.purchase != 0 && !util::IsLevelUpPackagePurchase()) return items::hostOf<Page>(*this)->askToBuy();
  popup->PlayRewardEffect(*effect_);
  if (const USER_MISSION_INFO* progress = util::progressOf(row))
    NetworkProcess::Send_CG_REWARD_USER_MISSION({progress->mission_type, progress->mission_seq});
}

void Page::created() {
  items::onTap(*buyTouch_, *this, [this] { askToBuy(); });
}

void Page::askToBuy() {
  const IAP_PACKAGE_INFO* package = util::levelUpPackage();
  auto* popup = items::hostOf<POPUP_common_popup_mission>(*this);
  if (!package || !popup) return;
  popup->open({.popupType = PopupType::OKCANCEL,
               .message = util::withPrice(util::buyQuestion(text::of(package->nameIndex.view())),
                                          GetPriceTierString(*package)),
               .okAction = util::Buy_LevelUpPackage});
}

void Page::Refresh() {
  showRows();
  showSums();
  showSale();
}

// Rewards that were taken come last.
void Page::showRows() {
  std::vector<LEVELUP_PACKAGE_INFO> free, sold;
  for (const LEVELUP_PACKAGE_INFO& row : tables().LevelUpPackageList)
    (row.purchase == 0 ? free : sold).push_back(row);
  for (auto* rows : {&free, &sold})
    std::ranges::stable_sort(*rows, {}, [](const LEVELUP_PACKAGE_INFO& row) {
      const USER_MISSION_INFO* progress = util::progressOf(row);
      return std::pair(progress && progress->rval, row.level);
    });
  normal_.update(std::move(free));
  special_.update(std::move(sold));
}

// What the package brings altogether, and for the levels that the player has reached.
void Page::showSums() {
  int64_t all = 0, earned = 0;
  for (const LEVELUP_PACKAGE_INFO& row : tables().LevelUpPackageList) {
    if (row.purchase == 0) continue;
    all += row.rewardItemInfo.reward_iteminfo_value;
    if (util::progressOf(row)) earned += row.rewardItemInfo.reward_iteminfo_value;
  }
  beforePurchaseGuide1ML_->setText(
      text::of("levelup_mission_all", StringManager::GetStringThousandMarking(all)));
  beforePurchaseGuide2ML_->setText(
      text::of("levelup_mission_now", StringManager::GetStringThousandMarking(earned)));
}

void Page::showSale() {
  const bool isBought = util::IsLevelUpPackagePurchase();
  for (const Label* label : {&beforePurchaseGuide1ML_, &beforePurchaseGuide2ML_})
    (*label)->object().setActive(!isBought);
  afterPurchaseGuideML_->object().setActive(isBought);
  bottomGuideML_->setText(text::of(isBought ? "s3073" : "level_sell_deadline_info"));
  buttonBuyGo_->setActive(!isBought);
  timeGo_->setActive(!isBought);
  if (const IAP_PACKAGE_INFO* package = util::levelUpPackage()) {
    beforePriceML_->setText(GetPriceTierString(package->beforePrice));
    priceML_->setText(GetPriceTierString(package->displayPrice));
  }
  if (isBought) return timeML_.stop();
  timeML_.until(util::GetLevelUpPackageLimitTime(),
                [](int64_t left) { return text::of("level_sell_deadline", Countdown::daysOrClock(left)); });
}
