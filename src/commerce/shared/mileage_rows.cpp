#include "commerce/shared/mileage_rows.h"

#include "app/game_global.h"
#include "commerce/shared/mall_requests.h"
#include "core/item_terms.h"
#include "data/tables/vip_rules.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/purchase_dialogs.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_types.h"
#include "ui/yes_no_dialog.h"

namespace {

const TemplateClass<ITEM_skillcard_popup_luxury> luxuryRow{"ITEM_skillcard_popup_luxury", "SHOP_LUXURY_LIST"};
const TemplateClass<ITEM_mileage_oldmall> oldMallRow{"ITEM_mileage_oldmall", "SHOP_MILEAGE_OLDMALL_LIST"};

std::string nameOf(const ALL_MALL_INFO& row) {
  return StringManager::GetDisplayString(row.nameIndex, row.rewardItemInfo);
}

}  // namespace

void MileageRowParts::showVip(int32_t vipGrade) {
  texVip_->object().setActive(util::isForVips(vipGrade));
  if (util::isForVips(vipGrade)) texVip_->setPath(StringManager::GetTextureNameVIP(vipGrade));
}

void MileageRowParts::showTime(int64_t endDate, int64_t expiredTime, Countdown::Format format) {
  const bool isLimited = !util::isEndless(endDate);
  goEvent_->setActive(isLimited);
  goTimer_->setActive(isLimited && expiredTime > 0);
  if (!goTimer_->active()) return lblTime_.stop();
  lblTime_.until(expiredTime,
                 [format](int64_t left) { return left > 0 ? format(left) : text::of("TIME_OVER_ITEM"); });
}

// --- a box

void ITEM_skillcard_popup_luxury::Show(const LuxuryBox& box) {
  const MILEAGE_MALL_INFO& row = *box.info;
  if (util::prizesOf(row).empty()) engine::logError("Mileage Prob Data is NULL!!");
  lblItemName_->setText(StringManager::GetDisplayString(row.nameIndex, -1, -1, -1));
  picture_->setPath("Sprite" + row.displayResource.str());
  showVip(row.vipGrade);
  const MALL_INFO* running = allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_MILEAGE, 0, row.productID);
  showTime(running ? running->endDate : -1, box.expiredTime, Countdown::colouredDaysOrClock);
  lblPrice_->setText(text::of("b1259"));
  new_->setActive(util::isBoxNew(box.mallInfo, row));
  complete_->setActive(!CanBuy());
  items::onTap(*price_, *this, [this] { OnButton_btnBuy(); });
}

void ITEM_skillcard_popup_luxury::OnButton_btnBuy() {
  if (hasEnded(item().mallInfo.endDate)) return PopupManager::ShowToastID("shop_0980");
  if (!CanBuy()) return PopupManager::ShowToastID("Fixed_sell_out");
  PopupManager::ShowPopupEx({.popupType = PopupType::LUXURY_GACHA, .arg = item()});
}

// --- a product

void ITEM_mileage_oldmall::Show(const OldMallProduct& product) {
  const ALL_MALL_INFO& row = *product.info;
  lblItemName_->setText(nameOf(row));
  ITEM_alltype_icon& icon = ITEM_alltype_icon::at(*icon_);
  icon.Initialize(row.rewardItemInfo);
  icon.OffBtnView();
  showVip(row.vipGrade);
  showTime(product.mallInfo.endDate, product.expiredTime,
           [](int64_t left) { return text::of("HOTDEAL_TIME", strings().TimeToStr(left, true)); });
  SetUI_DetailView();
  RefreshCount();
  items::onTap(*price_, *this, [this] { start(OnButton_btnBuy(item())); });
}

void ITEM_mileage_oldmall::SetUI_DetailView() {
  const REWARD_ITEM_INFO& reward = item().info->rewardItemInfo;
  const bool isKnown = reward.reward_ItemType >= 0;
  goView_->setActive(isKnown && util::IsPackage(reward) == util::PACKAGE_TYPE::INFO);
  goViewList_->setActive(!isKnown || util::hasContentsToView(reward));
  for (const items::Part* view : {&goView_, &goViewList_})
    items::onTap(**view, *this, [&reward] { util::OnPackageOrItemGetInfo(reward); });
}

void ITEM_mileage_oldmall::RefreshCount() {
  const MALL_INFO& entry = item().mallInfo;
  const bool isSoldOut = util::isSoldOut(entry);
  price_->setActive(!isSoldOut);
  lblPrice_->setText(text::format("{0:N0}", GetPrice()));
  goBuyCount_->setActive(entry.buyLimit > 0);
  goSoldOut_->setActive(isSoldOut);
  lblBuyCount_->setText(text::of("Craft_MinMax_Count", allMall().userInfo(entry).buyCount, entry.buyLimit));
  goLPLimit_->setActive(util::lacksLadderPoints(entry, *item().info));
  mlLPLimit_->setText(text::of("mall_league_points_needed", util::neededLadderPoints(entry, *item().info)));
}

engine::Routine ITEM_mileage_oldmall::OnButton_btnBuy(OldMallProduct product) {
  const ALL_MALL_INFO& row = *product.info;
  if (!util::ProcessCanBuyAllMall(product.mallInfo, row)) co_return;
  const POPUP_common_popup_resize_yes_no::GACHA_INFO odds{._probOpenID = row.probOpenID};
  if (co_await ask({.popupType = PopupType::OKCANCEL,
                    .message = util::withPrice(text::of("BuyMileageItem", nameOf(row)), row.sell_ItemType,
                                               util::priceOf(product.mallInfo, row)),
                    .arg = odds}) &&
      util::ProcessCanBuyAllMall(product.mallInfo, row))
    NetworkProcess::Send_CG_BUY_MILEAGE_OLDMALL(product.mallInfo.seq, product.mallInfo.productID);
}
