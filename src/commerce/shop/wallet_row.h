// The row of a product of MALL_TYPE_WALLET, which is paid in diamonds. No screen lists these products yet.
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

  Bound<widget::Label> uiLabelItemName_{this, "Anchor/ItemInfo/ItemName/lblItemName"},
      uiLabelPrice_{this, "Anchor/btn_purchase/lblPrice"}, uiLabelCount_{this, "Anchor/count/Label"},
      uiLabelBonusValue_{this, "Anchor/bonus_same/Label"};
  Bound<widget::Texture> uiTextureItem_{this, "Anchor/ItemInfo/item/item_texture"},
      uiTextureVipLimit_{this, "Anchor/vip_limit/icon"}, uiTextureBonusIco_{this, "Anchor/bonus_same/icon"};
  items::Part goSoldOut_{this, "Anchor/complete"}, goBonus_{this, "Anchor/bonus_same"},
      count_{this, "Anchor/count"}, purchase_{this, "Anchor/btn_purchase"};
};
