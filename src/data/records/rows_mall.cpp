#include "data/records/rows_mall.h"

#include "data/records/row_registry.h"

TABLE_ROWS(VIP_INFO, VipRewardsInfo, ALL_MALL_INFO, RECOMMEND_MALL_INFO, MILEAGE_MALL_INFO,
           MILEAGE_MALL_PROB_INFO, GACHA_MALL_INFO, WALLET_MALL_INFO, VEY_MALL_GRADE_INFO, VEY_MALL_BUY_LIMIT)

int64_t GACHA_MALL_INFO::GetBuyValue(int buyCount) const {
  if (priceCountIncreaseValue < 1) return priceItemValue;
  return priceItemValue + priceCountIncreaseValue * std::min<int64_t>(priceCountMax, buyCount);
}
