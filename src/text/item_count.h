// How many of an item a reward gives. A character comes alone: its value is its grade.
#pragma once

#include "data/records/define.h"
#include "data/records/item_base.h"

namespace text {

inline int64_t countOf(const REWARD_ITEM_INFO& reward) {
  return reward.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_CHARACTER ? 1 : reward.reward_iteminfo_value;
}

}  // namespace text
