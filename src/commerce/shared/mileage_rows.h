// The rows for what luxury points buy: the boxes in their shop, and the products of an older mall, which no
// screen lists yet. Both fit cells of 250 by 330. What has been bought is seen once their list is refreshed.
#pragma once

#include "commerce/shared/mall_rules.h"
#include "items/icons/item_parts.h"
#include "ui/kit.h"

template <class Row>
struct MileageProduct {
  const Row* info = nullptr;
  MALL_INFO mallInfo = {};
  int64_t expiredTime = -1;  // where the countdown ends; below 1: there is none
};
using LuxuryBox = MileageProduct<MILEAGE_MALL_INFO>;  // also the argument of LUXURY_GACHA
using OldMallProduct = MileageProduct<ALL_MALL_INFO>;

// What both rows show alike.
class MileageRowParts {
 protected:
  explicit MileageRowParts(engine::Component* row) : row_(row) {}
  void showVip(int32_t vipGrade);
  void showTime(int64_t endDate, int64_t expiredTime, Countdown::Format format);

  engine::Component* row_;
  Bound<widget::Label> lblItemName_{row_, "Pivot/ItemName/lblItemName"},
      lblPrice_{row_, "Pivot/btn_Price/label"};
  Bound<widget::Texture> texVip_{row_, "Pivot/Item/vip"};
  items::Part goEvent_{row_, "Pivot/ItemName/ribon"}, goTimer_{row_, "Pivot/Time"},
      price_{row_, "Pivot/btn_Price"};
  Countdown lblTime_{row_, "Pivot/Time/lblTime"};
};

class ITEM_skillcard_popup_luxury : public ListRow<LuxuryBox>, MileageRowParts {
 public:
  static constexpr const char* templatePath = "Prefab/SHOP_LUXURY_LIST";
  ITEM_skillcard_popup_luxury() : MileageRowParts(this) {}
  void Show(const LuxuryBox& box) override;
  bool CanBuy() const { return util::CanBuyInMileageShopByComplete(item().mallInfo, *item().info); }
  int64_t GetPrice() const { return item().info->mileagePrice[util::purchaseIndex(item().mallInfo)]; }

 private:
  void OnButton_btnBuy();

  Bound<widget::Texture> picture_{this, "Pivot/Item/item_texture"};
  items::Part new_{this, "Pivot/new"}, complete_{this, "Pivot/Item/complete"};
};

class ITEM_mileage_oldmall : public ListRow<OldMallProduct>, MileageRowParts {
 public:
  static constexpr const char* templatePath = "Prefab/SHOP_MILEAGE_OLDMALL_LIST";
  ITEM_mileage_oldmall() : MileageRowParts(this) {}
  void Show(const OldMallProduct& product) override;
  int64_t GetPrice() const { return util::priceOf(item().mallInfo, *item().info); }

 private:
  void SetUI_DetailView();
  void RefreshCount();
  static engine::Routine OnButton_btnBuy(OldMallProduct product);

  items::Part icon_{this, "Pivot/Item/PI_ALLTYPE"}, goView_{this, "Pivot/btn_view"},
      goViewList_{this, "Pivot/btn_view_list"}, goLPLimit_{this, "Pivot/LP"},
      goBuyCount_{this, "Pivot/limit"}, goSoldOut_{this, "Pivot/limit/cover"};
  Bound<widget::Label> mlLPLimit_{this, "Pivot/LP/lblLPLimit"}, lblBuyCount_{this, "Pivot/limit/count/Label"};
};
