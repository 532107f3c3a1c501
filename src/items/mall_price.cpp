/*
 * Shows the price of a recommended product, with its sale and VIP parts hidden where they don't
 * apply.
 */
#include "items/mall_price.h"

#include "data/records/rows_mall.h"
#include "data/tables/vip_rules.h"
#include "text/string_manager.h"
#include "widgets/label.h"
#include "widgets/texture.h"

int32_t util::discountPercent(int64_t before, int64_t price) {
  // From 100 to 41 saves 59 percent; from 1000 to 999 the division drops the 0.1 and gives 0.
  return before > 0 ? static_cast<int32_t>((before - price) * 100 / before) : 0;
}

void RecommendedPrice::show(const ALL_MALL_INFO& product, int64_t price) const {
  price_->setText(StringManager::GetStringThousandMarking(price));
  money_->setPath(StringManager::GetTextureNameFromItemType(product.sell_ItemType, 0));
  // Some prices rise with each purchase, and may have become higher than the old one.
  const int64_t before = product.display_origPrice;
  // An unchanged price is no sale either, so 0% for equal prices is not displayed.
  sale_->setActive(before > price);
  if (before > price) {
    before_->setText(StringManager::GetStringThousandMarking(before));
    saved_->setText(text::format("{0}%", util::discountPercent(before, price)));
  }
  vip_->setActive(util::isForVips(product.vipGrade));
  if (vip_->active()) vipIcon_->setPath(StringManager::GetTextureNameVIP(product.vipGrade));
}

void RecommendedPrice::hide() const { items::hide(sale_, vip_); }
