#include "app/lead_to.h"

#include "app/flow_hooks.h"
#include "app/game_global.h"

bool isWaitingRoom(int32_t scene) {
  using SCENE = SceneFlow::SCENE;
  return scene == SCENE::SCENE_ROOM || scene == SCENE::SCENE_TOURNAMENT_ROOM ||
         scene == SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM || scene == SCENE::SCENE_FINAL_TOURNAMENT_ROOM;
}

void leadTo(int32_t scene) {
  if (flowHooks.closePopups) flowHooks.closePopups();
  const auto go = [scene] { global().ChangeScene(scene); };
  if (isWaitingRoom(global().currentScene) && flowHooks.leaveSeat)
    flowHooks.leaveSeat(go);
  else
    go();
}
