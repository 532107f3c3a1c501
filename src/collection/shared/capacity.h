// How many items of a kind the player has and may hold ("frames/collection_count").
#pragma once

#include "widgets/label.h"

namespace collection {

void showCapacity(widget::Label& label, size_t owned, int32_t room);  // in red once it is full
void announceMoreRoom(int32_t room);                                  // once it is bought

}  // namespace collection
