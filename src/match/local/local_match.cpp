/*
 * Notes who plays in nextLocalMatch() before changing the scene, so that the new match finds the
 * names there.
 */
#include "match/local/local_match.h"

#include "app/game_global.h"
#include "text/string_manager.h"

void beginLocalMatch() {
  beginLocalMatch(
      {{strings().GetString("local_match_player_1"), strings().GetString("local_match_player_2")}});
}

void beginLocalMatch(const LocalMatch& match) {
  nextLocalMatch() = match;
  global().ChangeScene(GameGlobal::SCENE::SCENE_GAME, false, false, true);
}
