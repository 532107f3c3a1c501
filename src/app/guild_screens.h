// The scenes that show the player's guild, or how to get into one. They are left when the services no longer
// tell whether the player belongs to one.
#pragma once

#include "app/game_global.h"
#include "app/lead_to.h"

inline bool isInGuildScreens() { return global().isIn(SCENE::SCENE_GUILD_AGIT, SCENE::SCENE_GUILD_CREATE); }

inline void leaveGuildScreens() {
  if (isInGuildScreens()) leadTo(GameGlobal::SCENE::SCENE_LOBBY);
}
