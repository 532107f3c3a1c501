/*
 * Keeps the list of dust put up for sale within what the player holds and within one payment
 * currency. add() asks unlisted() for the amount and admits() for the currency before it touches
 * the list, and worth() relies on that, since it reads each entry's dust record without a null
 * check.
 */
#include "collection/dice/dust_sale.h"

#include "collection/shared/sale.h"

int64_t DustSale::listed(int32_t diceId) const {
  for (const ITEM_SELL_DICE_INFO& entry : lstSellList_)
    if (entry.itemDice->itemInfoID == diceId) return entry.dustCount;
  return 0;
}

int64_t DustSale::unlisted(int32_t diceId) const {
  const USER_ITEM_OTHER* dust = dice::dustOf(diceId);
  // Holding 10 with 4 listed leaves 6; the floor gives 0 if the holding has dropped below the
  // listed amount.
  return dust ? std::max<int64_t>(dust->value - listed(diceId), 0) : 0;
}

bool DustSale::admits(const ITEM_DICE& kind) const {
  const ITEM_DICE_DUST* dust = dice::dustKindOf(kind.itemInfoID);
  return dust && (empty() || worth().currency <= 0 || dust->resell_ItemType == worth().currency);
}

SaleTotal DustSale::worth() const {
  const auto dustOf = [](const ITEM_SELL_DICE_INFO& entry) {
    return dice::dustKindOf(entry.itemDice->itemInfoID);
  };
  return collection::worthOf(
      lstSellList_, [&](auto& entry) { return dustOf(entry)->resell_ItemType; },
      [&](auto& entry) { return entry.dustCount * dustOf(entry)->resell_value; });
}

void DustSale::add(const ITEM_DICE& kind, int64_t dustCount) {
  dustCount = std::min(dustCount, unlisted(kind.itemInfoID));
  if (dustCount < 1 || !admits(kind)) return;
  const auto entry = std::ranges::find(lstSellList_, &kind, &ITEM_SELL_DICE_INFO::itemDice);
  // dustOf() can't be null below, because unlisted() would have returned 0 and ended the call.
  if (entry != lstSellList_.end())
    entry->dustCount += dustCount;
  else
    lstSellList_.push_back({&kind, dice::dustOf(kind.itemInfoID)->seq, dustCount});
}

bool DustSale::remove(int64_t dustSeq) {
  return std::erase_if(lstSellList_, [&](const auto& entry) { return entry.dustSeq == dustSeq; }) != 0;
}
