#include "match/local/local_match.h"

#include "app/game_global.h"
#include "text/string_manager.h"

LocalMatch localMatch(LocalMatchKind) {
  const StringManager& texts = StringManager::Instance();
  return {{texts.GetString("local_match_player_1"), texts.GetString("local_match_player_2")}};
}

void beginLocalMatch(const LocalMatch& match) {
  GameGlobal::Instance().localMatch = match;
  GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_GAME, false, false, true);
}
