#include "testing/hold_ups.h"

#include "app/game_global.h"
#include "engine/world.h"
#include "ui/popup_types.h"

std::string whatHoldsUp() {
  if (global()._nextScene != GameGlobal::SCENE::SCENE_NONE) return "a change of scene";
  if (global().IsLockPacket()) return "an input lock";
  for (const int32_t overlay : {PopupType::WAITING_LOCK_PACKET, PopupType::WAITING_SHOP}) {
    const std::string_view path = popupTemplate(overlay).path;
    if (engine::World::current().find(path.substr(path.rfind('/') + 1))) return "a waiting overlay";
  }
  return {};
}
