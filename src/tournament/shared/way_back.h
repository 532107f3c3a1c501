// A tournament's screen is gone back to only while the tournament is in the phase that it shows, and left for the lobby
// when it is called off.
//
//   {.backTo = backDuring(cup, SCENE::SCENE_TOURNAMENT_REWARD, TST_RESULTING, TST_RESULTING)}
#pragma once

#include <functional>

#include "app/game_global.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

template <class Contest>
std::function<SceneKind()> backDuring(Contest& (*contest)(), SceneKind scene, int32_t first, int32_t last) {
  return [=] {
    const int32_t phase = contest().state();
    return first <= phase && phase <= last ? scene : SCENE::SCENE_LOBBY;
  };
}

template <class Cancel>
void leaveWhenCancelled(SceneMessageEx& scene) {
  on<Cancel>(scene, [](const Cancel&) { global().ChangeScene(SCENE::SCENE_LOBBY); });
}
