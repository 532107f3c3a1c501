// How prices are told: that of a product in its mall, and one that the player can't pay.
#pragma once

#include "items/icons/item_parts.h"
#include "ui/bound.h"

struct ALL_MALL_INFO;

namespace util {
int32_t discountPercent(int64_t before, int64_t price);  // rounded down; 0 for what was free before

// Red for a player who has too little; for labels on dark ground.
inline engine::Color priceColor(bool isCovered) {
  return engine::Color::hex(isCovered ? 0xFFFFFFFF : 0xFFA79EFF);
}
}  // namespace util

// For recommended products: the price, the one before a sale, and the VIP grade that the product needs. The rows
// of the shop and of the pet shop have the same parts for them.
class RecommendedPrice {
 public:
  explicit RecommendedPrice(engine::Component* row) : row_(row) {}
  void show(const ALL_MALL_INFO& product, int64_t price) const;
  void hide() const;

 private:
  engine::Component* row_;
  Bound<widget::Label> price_{row_, "Anchor/btn_purchase/lblPrice"},
      before_{row_, "Anchor/sale/price/original_price"}, saved_{row_, "Anchor/sale/discount/sale"};
  Bound<widget::Texture> money_{row_, "Anchor/btn_purchase/icon_diamond"},
      vipIcon_{row_, "Anchor/vip_limit/icon"};
  items::Part sale_{row_, "Anchor/sale"}, vip_{row_, "Anchor/vip_limit"};
};
