// Making an item of others, by a recipe; and a card of a pack that the player has put together.
#pragma once

#include <span>

#include "data/records/mission_records.h"
#include "net/game/wire.h"

namespace NetworkProcess {

// A row of parts for each ingredient; at most 10 rows of 30 are sent.
net::Sent Send_CG_USE_MAKE_ITEM(std::string_view groupIndex, int32_t detailOrder,
                                std::span<const std::vector<USE_MAKE_ITEM_PARTS>> useMakeItemPartsList);
net::Sent Send_CG_USE_MY_CARD_PACK(int32_t typeID, const std::array<int32_t, 8>& skillcardIDs);

}  // namespace NetworkProcess
