// For tests: the way out of a match that has ended.
#pragma once

#include "testing/playing.h"

// Confirms the result until it leads to another scene.
inline void confirmResult(Playing& player) {
  for (int seconds = 0; seconds < 60 && player.scene() == Playing::SCENE_GAME; ++seconds) {
    if (player.canTap("btn_ok")) player.tap("btn_ok");
    player.pass(1);
  }
}
