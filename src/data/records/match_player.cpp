/*
 * Keeps the counts of the goods slots and the list of goods whose ability works less often.
 */
#include "data/records/match_player.h"

void USER_GOODS_ACTIVE_COUNT_INFO::Set(int slot, int32_t count) {
  if (slot < 0 || slot >= std::ssize(_curGoodsActiveCount)) return;
  // Stores the new count and moves the old one over: setting 2 where 3 stood leaves 3 as the
  // previous count.
  _prevGoodsActiveCount[slot] = std::exchange(_curGoodsActiveCount[slot], count);
}

int32_t USER_GOODS_ACTIVE_COUNT_INFO::GetPrveActiveCount(int slot) const {
  return slot >= 0 && slot < std::ssize(_prevGoodsActiveCount) ? _prevGoodsActiveCount[slot] : 0;
}

void USER_PLAY_INFO::AddGoodsActiveRateDecrease(const USER_GOODS_ACTIVE_RATE_DECREASE_INFO& info) {
  for (auto& entry : _goodsActiveRateDecrease) {
    // An entry with an id below 1 is free. If other items hold all 32 entries, the loop runs out
    // and info is not stored.
    if (entry.goodsId >= 1 && entry.goodsId != info.goodsId) continue;
    entry = info;
    return;
  }
}
