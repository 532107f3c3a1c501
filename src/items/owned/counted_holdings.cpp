#include "items/owned/counted_holdings.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_item.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"

using enum Define::ITEM_TYPE::Type;

namespace {

constexpr int32_t guildUserCoinId = 1;

int64_t countOf(const OtherItem* item) { return item ? item->value : 0; }

// The grade of a ticket that draws an item; -1 for all other items.
int32_t gradeOf(const USER_ITEM_OTHER& item) {
  const auto gradeIn = [](const auto* row) { return row ? row->grade : -1; };
  if (item.itemtype == ITEM_TYPE_SKILLCARD_TICKET)
    return gradeIn(tables()._itemSkillcardTicketMap.find(item.iteminfo_ID));
  if (item.itemtype == ITEM_TYPE_CHARACTER_TICKET)
    return gradeIn(tables()._itemCharacterTicketMap.find(item.iteminfo_ID));
  return -1;
}

const OtherItem* firstOf(const CustomDictionary<int64_t, OtherItem>& items, auto test) {
  for (const auto& [seq, item] : items)
    if (test(item)) return &item;
  return nullptr;
}

}  // namespace

bool CountedHoldings::AddOrUpdateOtherItem(const USER_ITEM_OTHER& userItemOther) {
  if (userItemOther.seq < 1) return false;
  if (items_.contains(userItemOther.seq)) return UpdateOtherItem(userItemOther);
  items_.Add(userItemOther.seq, {userItemOther, gradeOf(userItemOther)});
  return true;
}

bool CountedHoldings::UpdateOtherItem(const USER_ITEM_OTHER& userItemOther) {
  if (!items_.contains(userItemOther.seq)) return false;
  if (userItemOther.value < 1) return RemoveOtherItem(userItemOther.seq);
  OtherItem& held = items_.at(userItemOther.seq);
  held.value = userItemOther.value;
  held.limittime = userItemOther.limittime;
  ownedItemsChanged = true;
  return true;
}

bool CountedHoldings::RemoveOtherItem(int64_t seq) {
  if (!items_.contains(seq)) return false;
  items_.Remove(seq);
  return true;
}

// --- look-ups

const OtherItem* CountedHoldings::GetOtherItem(int64_t seq) const {
  return items_.contains(seq) ? &items_.at(seq) : nullptr;
}

const OtherItem* CountedHoldings::GetOtherItem(ItemKind itemType, int32_t itemInfoID) const {
  return firstOf(items_, [&](const OtherItem& item) {
    return item.itemtype == itemType && item.iteminfo_ID == itemInfoID;
  });
}

std::vector<const OtherItem*> CountedHoldings::GetOtherItemList(ItemKind itemType) const {
  std::vector<const OtherItem*> list;
  for (const auto& [seq, item] : items_)
    if (item.itemtype == itemType && item.value > 0) list.push_back(&item);
  return list;
}

const OtherItem* CountedHoldings::GetOtherItemByGrade(ItemKind itemType, int32_t grade) const {
  if (itemType != ITEM_TYPE_CHARACTER_TICKET && itemType != ITEM_TYPE_SKILLCARD_TICKET) return nullptr;
  return firstOf(items_,
                 [&](const OtherItem& item) { return item.itemtype == itemType && item.grade == grade; });
}

const OtherItem* CountedHoldings::GetOtherItemFreeTicket(int32_t ticketType, int32_t targetId, int32_t grade,
                                                         int32_t edition) const {
  const auto fits = [](int32_t wanted, int32_t given) { return wanted == -1 || wanted == given; };
  const OtherItem* lowest = nullptr;
  for (const OtherItem* ticket : GetOtherItemList(ITEM_TYPE_FREE_ENCHANT))
    for (const DUELIST_FREE_ENCHANT_INFO& row : tables().GetDuelistFreeTicketList(ticketType))
      if (row.rewardItem.reward_iteminfoID == ticket->iteminfo_ID && fits(row.targetId, targetId) &&
          fits(row.grade, grade) && fits(row.edition, edition) &&
          (!lowest || ticket->iteminfo_ID < lowest->iteminfo_ID))
        lowest = ticket;
  return lowest;
}

// --- counts

int64_t CountedHoldings::GetOtherItemCount(int64_t seq) const { return countOf(GetOtherItem(seq)); }

int32_t CountedHoldings::GetOtherItemCount(ItemKind itemType, int32_t itemInfoID, bool useLimitTime) const {
  const int64_t now = ::now();
  uint32_t sum = 0;
  for (const auto& [seq, item] : items_)
    if (item.itemtype == itemType && (itemInfoID == -1 || item.iteminfo_ID == itemInfoID) &&
        (!useLimitTime || item.limittime >= now))
      sum += static_cast<uint32_t>(item.value);
  return static_cast<int32_t>(sum);
}

int32_t CountedHoldings::GetOwnDiceDustCount(int32_t itemInfoID_Dice) const {
  return static_cast<int32_t>(
      countOf(GetOtherItem(ITEM_TYPE_DICE_DUST, tables().GetDiceDustItemInfoID(itemInfoID_Dice))));
}

int64_t CountedHoldings::GetMasteryFragmentsCount(ItemKind itemType, int32_t masteryId) const {
  return countOf(GetOtherItem(itemType, masteryId));
}

int64_t CountedHoldings::GetGuildCoinCount() const {
  return countOf(GetOtherItem(ITEM_TYPE_CRAFT, Define::GUILD_COIN_ITEMINFO_ID));
}

int64_t CountedHoldings::GetGuildCoinSeq() const {
  const OtherItem* coins = GetOtherItem(ITEM_TYPE_CRAFT, Define::GUILD_COIN_ITEMINFO_ID);
  return coins ? coins->seq : 0;
}

int64_t CountedHoldings::GetGuildUserCoinCount() const {
  return countOf(GetOtherItem(ITEM_TYPE_GUILD_USER_COIN, guildUserCoinId));
}
