// How many items of a kind the player has and may hold ("frames/collection_count"), and buying more room.
#pragma once

#include "lobby/notices/extend_inventory.h"
#include "widgets/label.h"

namespace collection {

void showCapacity(widget::Label& label, size_t owned, int32_t room);  // in red once it is full
void offerMoreRoom(InventoryKind kind);  // if no more room can be bought, tells the player
void announceMoreRoom(int32_t room);     // once it is bought

}  // namespace collection
