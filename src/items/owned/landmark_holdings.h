// The player's landmark items, with which maps are tuned.
#pragma once

#include "core/owned_items.h"
#include "data/records/user_items.h"

class LandmarkHoldings {
 public:
  LandmarkHoldings(const LandmarkHoldings&) = delete;

  bool AddOrUpdateLandMarkItem(const USER_ITEM_LANDMARK& userItemLandMark) {
    if (userItemLandMark.seq < 1) return false;
    if (GetLandMarkItem(userItemLandMark.seq))
      items_.at(userItemLandMark.seq) = userItemLandMark;
    else
      items_.Add(userItemLandMark.seq, userItemLandMark);
    return true;
  }
  const USER_ITEM_LANDMARK* GetLandMarkItem(int64_t seq) const {
    return items_.contains(seq) ? &items_.at(seq) : nullptr;
  }

  const CustomDictionary<int64_t, USER_ITEM_LANDMARK>& _landMarkItemList = items_;

 protected:
  LandmarkHoldings() = default;

 private:
  CustomDictionary<int64_t, USER_ITEM_LANDMARK> items_;
};
