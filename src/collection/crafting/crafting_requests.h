// Making an item of others, by a recipe.
#pragma once

#include <span>

#include "data/records/mission_records.h"
#include "net/game/wire.h"

namespace NetworkProcess {

// A row of parts for each ingredient; at most 10 rows of 30 are sent.
net::Sent Send_CG_USE_MAKE_ITEM(std::string_view groupIndex, int32_t detailOrder,
                                std::span<const std::vector<USE_MAKE_ITEM_PARTS>> useMakeItemPartsList);

}  // namespace NetworkProcess
