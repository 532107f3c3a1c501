// Parts for the malls' lists.
#pragma once

#include "commerce/shared/banner_drop_down.h"
#include "data/records/web_mall.h"
#include "items/icons/item_parts.h"
#include "ui/rows.h"

// Template "Prefab/WALLETMALL_LIST".
class ITEM_walletmall_list : public ListRow<MALL_INFO> {
 public:
  void Show(const MALL_INFO& entry) override;

 private:
  void OnButton_SHOP_LIST();

  // The paths are those of the template, so a node renamed there has to be renamed here too.
  Bound<widget::Label> _uiLabelItemName{this, "Anchor/ItemInfo/ItemName/lblItemName"},
      _uiLabelPrice{this, "Anchor/btn_purchase/lblPrice"}, _uiLabelCount{this, "Anchor/count/Label"},
      _uiLabelBonusValue{this, "Anchor/bonus_same/Label"};
  Bound<widget::Texture> _uiTextureItem{this, "Anchor/ItemInfo/item/item_texture"},
      _uiTextureVipLimit{this, "Anchor/vip_limit/icon"}, _uiTextureBonusIco{this, "Anchor/bonus_same/icon"};
  // The bonus, count and purchase parts are the parents of labels bound above; switching one off
  // hides its texts and pictures with it.
  items::Part _goSoldOut{this, "Anchor/complete"}, _goBonus{this, "Anchor/bonus_same"},
      count_{this, "Anchor/count"}, purchase_{this, "Anchor/btn_purchase"};
};
