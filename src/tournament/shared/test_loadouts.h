// For tests: the popup in which the loadouts of a tournament's stages are set up.
#pragma once

#include "testing/playing.h"

// Fills one after another with the best items. The popup stays open.
inline void fillStages(Playing& player, int stages) {
  for (int stage = 0; stage < stages; ++stage) {
    if (stage > 0) player.tap("btn_next");
    player.tap("btn_auto");
  }
}
