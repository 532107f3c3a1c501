// The dust that the player has put aside to sell. All of it is paid in one kind of money.
#pragma once

#include "collection/dice/dice_growth.h"
#include "items/owned/sales.h"

struct ITEM_SELL_DICE_INFO {
  const ITEM_DICE* itemDice = nullptr;
  int64_t dustSeq = 0;
  int64_t dustCount = 0;
};

class DustSale {
 public:
  const std::vector<ITEM_SELL_DICE_INFO>& entries() const { return lstSellList_; }  // one for each dice
  bool empty() const { return lstSellList_.empty(); }
  int64_t listed(int32_t diceId) const;
  int64_t unlisted(int32_t diceId) const;    // how much of the player's dust is not in the sale
  bool admits(const ITEM_DICE& kind) const;  // its dust is paid in the sale's currency, if that has one yet

  SaleTotal worth() const;

  void add(const ITEM_DICE& kind, int64_t dustCount);  // no more than is held
  bool remove(int64_t dustSeq);
  void clear() { lstSellList_.clear(); }

 private:
  std::vector<ITEM_SELL_DICE_INFO> lstSellList_;
};

// The argument of the popup DICE_DUST_SELL_POPUP, which asks how much dust to sell.
struct DustSellArg {
  int32_t _dicedustID = 0;
  int64_t most = 0;
  std::function<void(int64_t dustCount)> add = {};
};
