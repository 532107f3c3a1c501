// A card of the shop's list: a product for the game's own money, or a reward for an advert.
#pragma once

#include "data/records/rows_mall.h"
#include "data/records/web_mall.h"
#include "items/icons/item_parts.h"
#include "items/mall_price.h"
#include "session/advert_button.h"
#include "ui/rows.h"

class ITEM_alltype_icon;

class ITEM_recommendshop_list : public ListRow<ADS_MALL_INFO> {
 public:
  void Show(const ADS_MALL_INFO& entry) override;
  void ChangePanelViewButton(bool isChange);  // medals have a button of their own that shows the product
  void VisibleSoldOut(bool isVisible);        // true: with a full count, whatever was bought
  bool IsSoldOut() const { return goSoldOut_->active(); }

  std::function<void()> advertsChanged;

 private:
  void InitComponent();
  void showProduct(const ALL_MALL_INFO& product);
  ITEM_alltype_icon& showReward(const REWARD_ITEM_INFO& reward, int32_t enterShopType);
  void showCount(int32_t used, int32_t limit);
  void RefreshAds(const ADS_INFO& advert);
  void OnButton_btn_purchase();
  void OnButton_btn_view();
  void OnClick_Ads();

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Label amount_{this, "Anchor/amount"}, uiLabelItemName_{this, "Anchor/ItemInfo/ItemName/lblItemName"},
      uiLabelCount_{this, "Anchor/count/Label"}, mlLPLimit_{this, "Anchor/LP/lblLPLimit"};
  Part item_{this, "Anchor/ItemInfo/PI_ALLTYPE"}, goSoldOut_{this, "Anchor/complete"},
      goCount_{this, "Anchor/count"}, goRemainTime_{this, "Anchor/day"}, goLPLimit_{this, "Anchor/LP"},
      purchase_{this, "Anchor/btn_purchase"}, buttonViewObj_{this, "Anchor/btn_view"},
      panelButtonViewObj_{this, "Anchor/btn_view_panel"}, btnAdNew_{this, "Anchor/btn_ad/new"};
  AdvertButton btnAd_{
      this, "Anchor/btn_ad", {.path = "Anchor/btn_ad/lock", .notice = "lb", .timer = "lb_count"}};
  RecommendedPrice price_{this};
  Countdown uiLabelRemainTime_{this, "Anchor/day/Label"};
};
