#include "app/lead_to.h"

#include "app/flow_hooks.h"
#include "app/game_global.h"

void leadTo(int32_t scene) {
  if (flowHooks.closePopups) flowHooks.closePopups();
  const auto go = [scene] { global().ChangeScene(scene); };
  if (global().isIn(SceneFlow::SCENE::SCENE_ROOM) && flowHooks.leaveSeat)
    flowHooks.leaveSeat(go);
  else
    go();
}
