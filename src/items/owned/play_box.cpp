#include "items/owned/play_box.h"

#include "core/mlog.h"
#include "data/tables/data_manager.h"

std::shared_ptr<PlayBox> PlayBox::Create(const USER_ITEM_PLAYBOX& userItemPlayBox) {
  for (const ITEM_PLAYBOX_INFO& row : tables().playBoxInfoList)
    if (row.id == userItemPlayBox.id) return std::make_shared<PlayBox>(row, userItemPlayBox);
  MLog::LogCritical("not Found this playBox id: " + std::to_string(userItemPlayBox.id));
  return nullptr;
}
