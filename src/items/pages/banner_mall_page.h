// The page of a package in the banner mall: the item that it promotes, what else is in it, and its price. The
// mall sells it.
//
//   auto& page = items::placed<BANNER_MALL_TEMPLATE>(*place, BANNER_MALL_TEMPLATE::templatePath);
//   page.ClickCallback = [this] { buy(); };
//   page.Initialize(entry);
#pragma once

#include "data/records/kinds.h"
#include "data/records/rows_shop.h"
#include "data/records/web_mall.h"
#include "items/pages/banner_page.h"

class BANNER_MALL_TEMPLATE : public BANNER_PAGE_TEMPLATE_BASE {
 public:
  static constexpr const char* templatePath = "Prefab/GUI/Lobby/BANNER_MALL_TEMPLATE";
  std::function<void()> ClickCallback;  // for a tap on its price

  void Initialize(const MALL_INFO& mallInfo) {
    Initialize(mallInfo.productID, mallInfo.itemType, mallInfo.itemId);
  }
  void Initialize(int32_t productId, ItemKind itemType, int32_t itemId);

 private:
  using Rewards = std::vector<REWARD_ITEM_INFO>;
  void showSlots(const Rewards& rewards);
  void showList(const Rewards& rewards);
  void showPrice(const IAP_PACKAGE_INFO& package);
  engine::Ref<engine::Object> CreateIcon(ItemKind itemType, int32_t id) override;

  static constexpr int slots = 5;
  items::Part slotGroup_{this, "Item_List/btm_list"}, viewBelow_{this, "Btn_Area/btn_view_btm"},
      viewCenter_{this, "Btn_Area/btn_view_center"}, buyIapObj_{this, "Btn_Area/btn_purchase_iap"},
      beforeDiscountIapObj_{this, "Btn_Area/btn_purchase_iap/btn_prev_price"},
      myCardObj_{this, "Btn_Area/btn_purchase_iap/ico_mycard"},
      bonus_{this, "Btn_Area/btn_purchase_iap/bonus"};
  BoundList<engine::Object> slots_{this, "Item_List/btm_list/Grid/slot{1..5}"},
      lists_{this, "Item_List/center_list{2..5}"}, grids_{this, "Item_List/center_list{2..5}/Grid"};
  Bound<widget::Label> priceIap_{this, "Btn_Area/btn_purchase_iap/lbl_price"},
      priceBeforeDiscountIap_{this, "Btn_Area/btn_purchase_iap/btn_prev_price/lbl_price"},
      bonusText_{this, "Btn_Area/btn_purchase_iap/bonus/lbl"};
};
