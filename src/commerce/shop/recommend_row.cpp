#include "commerce/shop/recommend_row.h"

#include "app/game_global.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shared/recommended_purchase.h"
#include "commerce/shop/paid_services.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "session/ads_manager.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using Row = ITEM_recommendshop_list;

namespace {
const TemplateClass<Row> registered{"ITEM_recommendshop_list", "RECOMMEND_SHOP_LIST"};
}

void Row::InitComponent() {
  for (const Part* view : {&buttonViewObj_, &panelButtonViewObj_})
    items::onTap(**view, *this, [this] { OnButton_btn_view(); });
  items::onTap(*purchase_, *this, [this] { OnButton_btn_purchase(); });
  btnAd_.onTap([this] { OnClick_Ads(); });
  purchase_->setActive(true);
  btnAd_->setActive(false);
  items::hide(goSoldOut_, btnAdNew_, goLPLimit_);
  price_.hide();
}

void Row::Show(const ADS_MALL_INFO& entry) {
  const ALL_MALL_INFO* product = entry._adsInfo ? nullptr : util::recommendedProduct(entry);
  if (!product && !entry._adsInfo) return;
  InitComponent();
  if (product)
    showProduct(*product);
  else
    RefreshAds(*entry._adsInfo);
  goRemainTime_->setActive(entry.endDate >= 0);
  uiLabelRemainTime_.until(entry.endDate, Countdown::daysOrClock);
}

void Row::showProduct(const ALL_MALL_INFO& product) {
  uiLabelItemName_->setText(StringManager::GetDisplayString(product.nameIndex, product.rewardItemInfo));
  showReward(product.rewardItemInfo, Define::ENTER_SHOP_TYPE::Shop).OffBtnView();

  const int32_t points = util::neededLadderPoints(item(), product);
  mlLPLimit_->setText(text::of("shop_needs_points", StringManager::GetStringThousandMarking(points)));
  goLPLimit_->setActive(util::lacksLadderPoints(item(), product));

  price_.show(product, util::priceOf(item(), product));
  showCount(allMall().userInfo(item()).buyCount, item().buyLimit);
}

ITEM_alltype_icon& Row::showReward(const REWARD_ITEM_INFO& reward, int32_t enterShopType) {
  auto& icon = ITEM_alltype_icon::at(*item_);
  icon.Initialize(reward, 0, false, enterShopType);
  icon.SetOnClick([this] { OnButton_btn_view(); });
  const int64_t count = text::countOf(reward);
  amount_->setText(count > 1 ? strings().GetCountStringFromItemType(reward.reward_ItemType, count) : "");
  return icon;
}

void Row::showCount(int32_t used, int32_t limit) {
  goCount_->setActive(limit > 0);
  if (limit <= 0) return;
  uiLabelCount_->setText(text::of("Craft_MinMax_Count", used, limit));
  if (used >= limit) {
    goSoldOut_->setActive(true);
    goLPLimit_->setActive(false);
  }
}

void Row::RefreshAds(const ADS_INFO& advert) {
  const USER_ADVERTISING_INFO* counter = AdsManager::counterOf(advert.type);
  const AdvertViews views = viewsOf(&advert);
  const REWARD_ITEM_INFO& reward = advert.rewardAdsItemInfo;
  showCount(views.watched, views.most);
  uiLabelItemName_->setText(strings().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID));
  showReward(reward, Define::ENTER_SHOP_TYPE::Default);
  purchase_->setActive(false);
  btnAd_->setActive(true);
  btnAdNew_->setActive(tables().CanShowAds(&advert, counter));
  const bool isNeverLocked = advert.type == ADVERTISING_TYPE::AD_GACHAMALL_2;
  if (isNeverLocked)
    btnAd_.refresh();
  else
    btnAd_.refresh(&advert, [this] {
      if (advertsChanged) advertsChanged();  // the shop sets it after the row's first item
    });
}

void Row::ChangePanelViewButton(bool isChange) {
  panelButtonViewObj_->setActive(isChange);
  buttonViewObj_->setActive(!isChange);
}

void Row::VisibleSoldOut(bool isVisible) {
  if (isVisible) uiLabelCount_->setText(text::of("Craft_MinMax_Count", item().buyLimit, item().buyLimit));
  goSoldOut_->setActive(isVisible);
}

void Row::OnButton_btn_purchase() {
  const MALL_INFO entry = item();  // the row may show another by the time of the answer
  const ALL_MALL_INFO* product = util::recommendedProduct(entry);
  UIRootEx* screen = items::hostOf<UIRootEx>(*this);
  if (!product || !screen || !util::ProcessCanBuyAllMall(entry, *product)) return;
  screen->open(util::recommendedPurchase(entry, *product));
}

void Row::OnButton_btn_view() {
  const ADS_MALL_INFO& entry = item();
  const ALL_MALL_INFO* product = entry._adsInfo ? nullptr : util::recommendedProduct(entry);
  if (!product && !entry._adsInfo) return;
  if (product && refused(util::whyNotOnSale(entry))) return;
  const REWARD_ITEM_INFO& reward = product ? product->rewardItemInfo : entry._adsInfo->rewardAdsItemInfo;
  if (reward.reward_ItemType > 0) util::OnPackageOrItemGetInfo(reward);
}

void Row::OnClick_Ads() {
  if (!item()._adsInfo) return;
  const int32_t type = item()._adsInfo->type;
  if (tables().IsAdsMaxRepeatCount(type)) return PopupManager::ShowToastID("buy_count_error");
  AdsManager::watch(*this, type, [changed = advertsChanged](const auto&) {
    AdsManager::tellMailedReward();
    if (changed) changed();
  });
}
