// Who plays in the arena needs a loadout for it (items/loadouts/arena_preset.h). This popup says that it is
// missing, and leads there.
#pragma once

#include "app/game_global.h"
#include "text/text_of.h"
#include "ui/popup_info.h"

inline PopupInfo missingArenaLoadout() {
  return {.message = text::of("do_not_apply_matchup_preset"),
          .okAction = [] { global().ChangeScene(GameGlobal::SCENE::SCENE_MATCHUP_ARENA); }};
}
