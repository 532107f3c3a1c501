#include "app/lead_to.h"

#include "app/game_global.h"

bool isWaitingRoom(SceneKind scene) {
  return scene == SCENE::SCENE_ROOM || scene == SCENE::SCENE_TOURNAMENT_ROOM ||
         scene == SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM || scene == SCENE::SCENE_FINAL_TOURNAMENT_ROOM;
}

void leadTo(SceneKind scene) {
  if (global()._nextScene == SceneFlow::SCENE::SCENE_GAME) return;  // that match is played first
  const auto go = [scene] { global().ChangeScene(scene); };
  // Who waits with the team would otherwise be taken into its game, and be refused any other match.
  const bool hasSeat = isWaitingRoom(global().currentScene) || global().isTeamTagObserver ||
                       global().isIn(SceneFlow::SCENE::SCENE_TEAM_TAG_MATCH);
  if (!hasSeat) RoomState::endSearch();
  SceneFlow::closePopups();
  if (hasSeat)
    RoomState::leaveSeat(go);
  else
    go();
}
