// A card of the shop's list: a product for the game's own money, or a reward for an advert.
#pragma once

#include "data/records/rows_mall.h"
#include "data/records/web_mall.h"
#include "items/icons/item_parts.h"
#include "session/advert_button.h"
#include "ui/rows.h"

class ITEM_alltype_icon;

class ITEM_recommendshop_list : public ListRow<ADS_MALL_INFO> {
 public:
  void Show(const ADS_MALL_INFO& entry) override;
  void ChangePanelViewButton(bool isChange);
  void VisibleSoldOut(bool isVisible);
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
      uiLabelPrice_{this, "Anchor/btn_purchase/lblPrice"}, uiLabelCount_{this, "Anchor/count/Label"},
      mlLPLimit_{this, "Anchor/LP/lblLPLimit"},
      uiDisplayOrigPriceLabel_{this, "Anchor/sale/price/original_price"},
      uiDisplayDiscountPriceLabel_{this, "Anchor/sale/discount/sale"};
  Bound<widget::Texture> uiTextureVipLimit_{this, "Anchor/vip_limit/icon"},
      uiTexturePrice_{this, "Anchor/btn_purchase/icon_diamond"};
  Part item_{this, "Anchor/ItemInfo/PI_ALLTYPE"}, goSoldOut_{this, "Anchor/complete"},
      goCount_{this, "Anchor/count"}, goRemainTime_{this, "Anchor/day"}, goLPLimit_{this, "Anchor/LP"},
      sale_{this, "Anchor/sale"}, purchase_{this, "Anchor/btn_purchase"}, vipLimit_{this, "Anchor/vip_limit"},
      buttonViewObj_{this, "Anchor/btn_view"}, panelButtonViewObj_{this, "Anchor/btn_view_panel"},
      btnAdNew_{this, "Anchor/btn_ad/new"};
  AdvertButton btnAd_{
      this, "Anchor/btn_ad", {.path = "Anchor/btn_ad/lock", .notice = "lb", .timer = "lb_count"}};
  Countdown uiLabelRemainTime_{this, "Anchor/day/Label"};
};
