#include "items/info/info_parts.h"

#include "app/game_global.h"
#include "ui/find.h"
#include "ui/gui_manager.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace items {

std::shared_ptr<Goods> goodsToShow(int32_t id, int64_t exp) {
  USER_ITEM_GOODS record;
  record.seq = -1;
  record.iteminfo_ID = id;
  record.exp = exp;
  return Goods::Create(record);
}

void leaveFor(SceneKind scene) {
  if (GUIManager* gui = GUIManager::Instance()) gui->DestroyAllPopup();
  global().ChangeScene(scene);
}

engine::Ref<engine::Object> contentsAt(engine::Object& place, const char* path) {
  const auto made = widget::addTemplate(place, path);
  if (!made) return {};
  made->setLayer(place.layer(), true);
  const int depth = place.inParents<widget::Panel>()->depth();
  for (const auto& panel : made->allInChildren<widget::Panel>(true)) panel->setDepth(depth + 1);
  if (const auto window = util::Find(*made, "background")) window->setActive(false);
  return made;
}

}  // namespace items
