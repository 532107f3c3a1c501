// The prizes of a luxury draw, each as large as a skill card.
#pragma once

#include "items/cards/large_card.h"

struct MILEAGE_MALL_PROB_INFO;

namespace luxury {

// None for a prize that the tables don't know, or whose kind has no face of its own while `asIcon` is off.
engine::Ref<ITEM_large_list> addPrizeRow(engine::Object& parent, const MILEAGE_MALL_PROB_INFO& prize,
                                         bool asIcon, bool isSoldOut);

}  // namespace luxury
