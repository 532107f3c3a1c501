// Replies tell how many fragments of a mastery the player has, but not how many were added. So the number is
// noted here when the request is sent. Who hears a reply before the inventory does can ask `gainedWith`.
#pragma once

#include "items/owned/inventory.h"

// How many more of an item the player has with this record, which is not in the inventory yet.
inline int64_t gainedWith(const USER_ITEM_OTHER& told) {
  return told.seq > 0 ? told.value - inventory().GetOtherItemCount(told.seq) : 0;
}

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
