// The parts that a megaphone's payload is joined of. Any client may have written it, so what can't be read
// throws.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "data/records/item_base.h"
#include "engine/numbers.h"

using MegaphoneParts = std::vector<std::string_view>;

constexpr std::string_view partDelimiter = "^^^";

template <class Number>
Number numberIn(std::string_view part) {
  const auto number = engine::toNumber<Number>(part);
  if (!number) throw std::invalid_argument("no number: " + std::string(part));
  return *number;
}

// A reward takes the first three parts.
inline REWARD_ITEM_INFO rewardIn(const MegaphoneParts& parts) {
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = numberIn<int32_t>(parts.at(0));
  reward.reward_iteminfoID = numberIn<int32_t>(parts.at(1));
  reward.reward_iteminfo_value = numberIn<int64_t>(parts.at(2));
  return reward;
}
