// Parts for the malls' lists: a product of the wallet mall, and the choice of a kind of items.
#pragma once

#include "data/records/web_mall.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

// Template "Prefab/WALLETMALL_LIST".
class ITEM_walletmall_list : public ListRow<MALL_INFO> {
 public:
  void Show(const MALL_INFO& entry) override;

 private:
  void OnButton_SHOP_LIST();

  Bound<widget::Label> _uiLabelItemName{this, "Anchor/ItemInfo/ItemName/lblItemName"},
      _uiLabelPrice{this, "Anchor/btn_purchase/lblPrice"}, _uiLabelCount{this, "Anchor/count/Label"},
      _uiLabelBonusValue{this, "Anchor/bonus_same/Label"};
  Bound<widget::Texture> _uiTextureItem{this, "Anchor/ItemInfo/item/item_texture"},
      _uiTextureVipLimit{this, "Anchor/vip_limit/icon"}, _uiTextureBonusIco{this, "Anchor/bonus_same/icon"};
  items::Part _goSoldOut{this, "Anchor/complete"}, _goBonus{this, "Anchor/bonus_same"},
      count_{this, "Anchor/count"}, purchase_{this, "Anchor/btn_purchase"};
};

// Template "Prefab/BANNER_MALL_DROP_DOWN". The categories: all, characters, dice, equipment, skill cards.
class BannerMallDropDownCtrl : public engine::Component {
 public:
  void Initialize(size_t selected, std::function<void(size_t category)> chosen);
  void Refresh_DropDown(size_t eItemCategory);

 private:
  items::Part _btnDownGo{this, "btn_down"}, _downGo{this, "grid_down"}, beside_{this, "grid_down/beside"};
  Bound<widget::Label> _btnDownLabel{this, "btn_down/on"};
  BoundList<engine::Object> _downGoList{this, "grid_down/btn_{0..4}"};
};
