#include "match/core/drop_items.h"

#include "app/game_global.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"

bool DroppedItems::drop(int32_t blockId, int32_t eventItemId) {
  const auto item = tables().GetEventDropItem(eventItemId, global().RoomInfo.playType);
  if (item.drop) byBlock[blockId] = {item.itemType, item.itemInfoID, item.drop->grade};
  return item.drop != nullptr;
}
