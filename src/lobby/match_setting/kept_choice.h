// Which things a player takes into each match until they choose anew, by slot. That holds for the price they have
// agreed to: what was free, or has become dearer, isn't bought unasked.
#pragma once

#include <limits>

#include "core/saved.h"

class KeptChoice {
 public:
  KeptChoice(const std::string& key, bool isUsual)
      : isChosen_(key, isUsual), price_(key + "PRICE_", std::numeric_limits<int64_t>::max()) {}

  bool isKnown(size_t slot) const { return isChosen_.of(slot).exists(); }
  bool holds(size_t slot, int64_t price) const { return isChosen_.of(slot) && price <= price_.of(slot); }
  void choose(size_t slot, bool isChosen, int64_t price) const {
    isChosen_.of(slot).set(isChosen);
    if (isChosen) price_.of(slot).set(price);
  }
  // What was left out only for its price comes back once that is as before.
  void keep(size_t slot, bool isChosen, int64_t price) const {
    if (isChosen || holds(slot, price)) choose(slot, isChosen, price);
  }

 private:
  Saved<bool> isChosen_;
  Saved<int64_t> price_;
};
