// A card of the shop's list: a product for the game's own money, or a reward for an advert.
#pragma once

#include "data/records/rows_mall.h"
#include "data/records/web_mall.h"
#include "items/icons/item_parts.h"
#include "ui/countdown.h"
#include "ui/parts/object_tools.h"
#include "ui/rows.h"

class ITEM_alltype_icon;

const ALL_MALL_INFO* recommendedProduct(const MALL_INFO& entry);

class ITEM_recommendshop_list : public ListRow<ADS_MALL_INFO> {
 public:
  void Show(const ADS_MALL_INFO& entry) override;
  void ChangePanelViewButton(bool isChange);
  void VisibleSoldOut(bool isVisible);
  bool IsSoldOut() const { return _goSoldOut->active(); }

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
  Label amount_{this, "Anchor/amount"}, _uiLabelItemName{this, "Anchor/ItemInfo/ItemName/lblItemName"},
      _uiLabelPrice{this, "Anchor/btn_purchase/lblPrice"}, _uiLabelCount{this, "Anchor/count/Label"},
      _mlLPLimit{this, "Anchor/LP/lblLPLimit"},
      _uiDisplayOrigPriceLabel{this, "Anchor/sale/price/original_price"},
      _uiDisplayDiscountPriceLabel{this, "Anchor/sale/discount/sale"},
      _noticeML{this, "Anchor/btn_ad/lock/lb"};
  Bound<widget::Texture> _uiTextureVipLimit{this, "Anchor/vip_limit/icon"},
      _uiTexturePrice{this, "Anchor/btn_purchase/icon_diamond"};
  Part _item{this, "Anchor/ItemInfo/PI_ALLTYPE"}, _goSoldOut{this, "Anchor/complete"},
      _goCount{this, "Anchor/count"}, _goRemainTime{this, "Anchor/day"}, _goLPLimit{this, "Anchor/LP"},
      sale_{this, "Anchor/sale"}, purchase_{this, "Anchor/btn_purchase"}, vipLimit_{this, "Anchor/vip_limit"},
      _buttonViewObj{this, "Anchor/btn_view"}, _panelButtonViewObj{this, "Anchor/btn_view_panel"},
      _btnAdGo{this, "Anchor/btn_ad"}, _btnAdLockGo{this, "Anchor/btn_ad/lock"},
      _btnAdNew{this, "Anchor/btn_ad/new"}, adIcon_{this, "Anchor/btn_ad/icon_ad"},
      adFreeIcon_{this, "Anchor/btn_ad/icon_remove_ad"};
  Countdown _uiLabelRemainTime{this, "Anchor/day/Label"}, _timerML{this, "Anchor/btn_ad/lock/lb_count"};
  UIFreeAdvertisingIcon _freeAdsIcon;
};
