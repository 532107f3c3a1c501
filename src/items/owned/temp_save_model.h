// Replies tell how many fragments of a mastery the player has, but not how many were added. So the number is
// noted here when the request is sent.
#pragma once

#include "items/owned/inventory.h"

class TempSaveModel {
 public:
  template <class Item>  // Goods, SkillCard or Character
  void SaveTakeMasteryItemFragment(int64_t itemSeq);
  // 0 or less: there is nothing to tell.
  int64_t GetChangedItemTakeMasteryFragmentCount(const USER_ITEM_OTHER& userItemOther) const {
    return userItemOther.value - fragmentsBefore_;
  }

 private:
  int64_t fragmentsBefore_ = 0;
};
inline TempSaveModel& tempSaveModel() { return gameState<TempSaveModel>(); }
