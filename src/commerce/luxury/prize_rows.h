// The prizes of a luxury draw, each as large as a skill card.
#pragma once

#include "items/cards/large_card.h"

struct MILEAGE_MALL_PROB_INFO;

namespace luxury {

// Null for a prize that the tables don't know. Without `asIcon` also for an item that has no large picture.
engine::Ref<ITEM_large_list> addPrizeRow(engine::Object& parent, const MILEAGE_MALL_PROB_INFO& prize,
                                         bool asIcon, bool isSoldOut);

}  // namespace luxury
