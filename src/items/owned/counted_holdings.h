// What the player owns by count: materials, tickets, coins, fragments, dust.
#pragma once

#include "core/owned_items.h"
#include "data/records/kinds.h"
#include "items/owned/play_box.h"

class CountedHoldings {
 public:
  CountedHoldings(const CountedHoldings&) = delete;

  bool AddOrUpdateOtherItem(const USER_ITEM_OTHER& userItemOther);
  bool UpdateOtherItem(const USER_ITEM_OTHER& userItemOther);  // a count below 1 removes it
  bool RemoveOtherItem(int64_t seq);

  // --- a pointer holds until the item is used up
  const OtherItem* GetOtherItem(int64_t seq) const;
  const OtherItem* GetOtherItem(ItemKind itemType, int32_t itemInfoID) const;
  // Without the kinds of which none is left: the login lists those, too.
  std::vector<const OtherItem*> GetOtherItemList(ItemKind itemType) const;
  const OtherItem* GetOtherItemByGrade(ItemKind itemType,
                                       int32_t grade) const;  // a ticket that draws an item
  // The ticket with the lowest id that serves; -1 is any target, grade or edition.
  const OtherItem* GetOtherItemFreeTicket(int32_t ticketType, int32_t targetId, int32_t grade,
                                          int32_t edition) const;

  int64_t GetOtherItemCount(int64_t seq) const;
  // An id of -1 is any. With useLimitTime only items that have a time limit, and are still within it.
  int32_t GetOtherItemCount(ItemKind itemType, int32_t itemInfoID, bool useLimitTime = false) const;
  int32_t GetOwnDiceDustCount(int32_t itemInfoID_Dice) const;
  int64_t GetMasteryFragmentsCount(ItemKind itemType, int32_t masteryId) const;
  int64_t GetGuildCoinCount() const;
  int64_t GetGuildCoinSeq() const;  // 0 for none
  int64_t GetGuildUserCoinCount() const;

  const CustomDictionary<int64_t, OtherItem>& _otherItemList = items_;

 protected:
  CountedHoldings() = default;

 private:
  CustomDictionary<int64_t, OtherItem> items_;
};
