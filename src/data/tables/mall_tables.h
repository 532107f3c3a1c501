// The malls: Vey, mileage, topaz, draws, wallet, recommended, bricks, mystic powder and gift points. Where a
// table has several files they are told apart by the mall's tab.
#pragma once

#include "data/tables/table.h"

struct ALL_MALL_INFO;
struct GACHA_MALL_INFO;
struct GIFT_POINT_MALL_INFO;
struct GIFT_POINT_MALL_VIP_INFO;
struct GIFT_POINT_REWARD_INFO;
struct MILEAGE_MALL_INFO;
struct MILEAGE_MALL_PROB_INFO;
struct POWDER_MALL_ITEM_INFO;
struct POWDER_MALL_REFRESH_INFO;
struct POWDER_MALL_SLOT_INFO;
struct RECOMMEND_MALL_INFO;
struct VEY_MALL_BUY_LIMIT;
struct VEY_MALL_GRADE_INFO;
struct WALLET_MALL_INFO;

class MallTables {
 public:
  const GACHA_MALL_INFO* GetGachaMallInfo(int32_t mall_index, int32_t product_id) const;
  const MILEAGE_MALL_INFO* GetMileageMallInfo(int32_t productID) const;
  int64_t GetLimitUseVey() const;

  // --- gift points: one draw among closed cards
  const GIFT_POINT_REWARD_INFO* GetGiftPointRewardInfo(int32_t vipLevel, int32_t productID) const;
  std::vector<const GIFT_POINT_REWARD_INFO*> GetGiftPointRewardList(int32_t vipLevel) const;  // the best ones
  const GIFT_POINT_MALL_VIP_INFO* GetGiftPointMallVipInfo(int32_t vipLevel) const;
  int64_t GetGiftPointMallSellValue() const;   // the price of a draw
  int32_t GetGiftPointMallLimitCount() const;  // draws that a player may make
  // What the cards that were not picked show: two other products, 1 where there is none.
  std::pair<int32_t, int32_t> GetGiftPointFakeRewardProductID(int32_t vipLevel,
                                                              int32_t exceptProductID) const;

  // --- mystic powder
  const POWDER_MALL_REFRESH_INFO* GetPowderMallRefreshInfo(int32_t refresh_count) const;  // the price
  const POWDER_MALL_ITEM_INFO* GetPowderMallItemInfo(int32_t prob_index, int32_t item_index) const;
  const POWDER_MALL_SLOT_INFO* GetPowderMallSlotInfo(int32_t slot_index) const;  // slots from 0

  // --- the tables
  data::TableRecord<VEY_MALL_BUY_LIMIT> _rizoduvBuyLimit;
  data::TableList<VEY_MALL_GRADE_INFO> _rizoduvGradeList;
  data::TableFamily<ALL_MALL_INFO> _rizoduvMap;  // the Vey mall
  data::TableFamily<ALL_MALL_INFO> _mileageOldMallMap;
  data::TableFamily<ALL_MALL_INFO> _topazMallMap;
  data::TableFamily<RECOMMEND_MALL_INFO> _recommendMallMap;
  data::TableFamily<WALLET_MALL_INFO> _walletMallMap;
  data::TableFamily<GACHA_MALL_INFO> _gachaMallMap;
  data::TableMap<MILEAGE_MALL_INFO> _mileageMallMap;
  // By product and reward.
  data::TableMap<MILEAGE_MALL_PROB_INFO, std::pair<int32_t, int32_t>> MileageMallProbDic;
  data::TableMap<ALL_MALL_INFO> BrickMallList;

  data::TableList<GIFT_POINT_MALL_INFO> _giftPointMallInfo;  // the first row counts
  data::TableMap<GIFT_POINT_MALL_VIP_INFO> _giftPointMallVipInfo;
  data::TableFamily<GIFT_POINT_REWARD_INFO> _giftPointRewardMap;  // by VIP level

  data::TableList<POWDER_MALL_REFRESH_INFO> _powderMallRefreshInfoList;
  data::TableList<POWDER_MALL_SLOT_INFO> _powderMallSlotInfoList;
  data::TableFamily<POWDER_MALL_ITEM_INFO> _powderMallItemProbMap;  // by probIndex

 protected:
  MallTables();
  ~MallTables();
};
