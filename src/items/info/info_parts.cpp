#include "items/info/info_parts.h"

#include "app/game_global.h"
#include "ui/gui_manager.h"

namespace items {

std::shared_ptr<Goods> goodsToShow(int32_t id, int64_t exp) {
  USER_ITEM_GOODS record;
  record.seq = -1;
  record.iteminfo_ID = id;
  record.exp = exp;
  return Goods::Create(record);
}

void leaveFor(int32_t scene) {
  if (GUIManager* gui = GUIManager::Instance()) gui->DestroyAllPopup();
  global().ChangeScene(scene);
}

}  // namespace items
