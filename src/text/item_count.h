// How many of an item a reward gives. A character comes alone: its value is its grade.
#pragma once

#include "data/records/define.h"
#include "data/records/item_base.h"
#include "data/records/kinds.h"
#include "text/format.h"

namespace text {

constexpr int64_t countOf(ItemKind itemType, int64_t value) {
  return itemType == Define::ITEM_TYPE::ITEM_TYPE_CHARACTER ? 1 : value;
}
inline int64_t countOf(const REWARD_ITEM_INFO& reward) {
  return countOf(reward.reward_ItemType, reward.reward_iteminfo_value);
}
inline std::string timesText(const REWARD_ITEM_INFO& reward) { return format("x{0:N0}", countOf(reward)); }

}  // namespace text
