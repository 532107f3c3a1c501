// The prizes of a luxury draw, each as large as a skill card.
#pragma once

#include "items/cards/large_card.h"

struct MILEAGE_MALL_PROB_INFO;

namespace luxury {

// With `asIcon` every prize has a row. Without it, only known skill cards and equipment have one, and all
// others give null.
engine::Ref<ITEM_large_list> addPrizeRow(engine::Object& parent, const MILEAGE_MALL_PROB_INFO& prize,
                                         bool asIcon, bool isSoldOut);

}  // namespace luxury
