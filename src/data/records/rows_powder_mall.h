// The mystic powder mall: what its slots cost, what a refresh costs, and what can turn up.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

// The price of opening a slot.
struct POWDER_MALL_SLOT_INFO {
  static constexpr data::Table table{32, "PowderMallSlotInfo"};
  int32_t slotIndex = 0;
  int32_t probIndex = 0;  // of the slot's POWDER_MALL_ITEM_INFO table
  int32_t vipSlogFlag = 0;
  int32_t freeSlotFlag = 0;
  int32_t sellItemType = 0;
  int32_t sellItemInfoID = 0;
  int64_t sellItemValue = 0;
  void fields(auto&& f) {
    FIELDS(slotIndex, probIndex, vipSlogFlag, freeSlotFlag, sellItemType, sellItemInfoID, sellItemValue);
  }
};

// The price of the n-th refresh.
struct POWDER_MALL_REFRESH_INFO {
  static constexpr data::Table table{20, "PowderMallRefresh"};
  int32_t refreshCount = 0;
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  int64_t itemValue = 0;
  void fields(auto&& f) { FIELDS(refreshCount, itemType, itemInfoID, itemValue); }
};

struct POWDER_MALL_ITEM_INFO {
  static constexpr data::Table table{168, "PowderMallItemProb_{0}"};
  int32_t itemIndex = 0;
  int32_t prob = 0;
  data::Date<64> startTime;
  REWARD_ITEM_INFO rewardItemInfo;
  int32_t sellItemType = 0;
  int32_t sellItemInfoID = 0;
  int64_t sellItemValue = 0;
  void fields(auto&& f) {
    FIELDS(itemIndex, prob, startTime, rewardItemInfo, sellItemType, sellItemInfoID, sellItemValue);
  }
};
