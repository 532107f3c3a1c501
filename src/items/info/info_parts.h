// What the popups that describe an item have in common.
#pragma once

#include "data/records/mastery_records.h"
#include "items/icons/item_parts.h"
#include "items/owned/goods.h"

namespace items {

using Mastery = std::optional<USER_MASTERY_EQUIP_INFO>;

std::shared_ptr<Goods> goodsToShow(int32_t id, int64_t exp = 0);  // that nobody owns; none for an unknown id
void leaveFor(int32_t scene);                                     // and all popups go

}  // namespace items
