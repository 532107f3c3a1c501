#include "match/core/tournament_exit.h"

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "rules/play_type_helper.h"
#include "ui/replies.h"

namespace {

using SCENE = GameGlobal::SCENE;

engine::Routine awaitTable(net::Sent request) {
  const engine::Ref<ingame_main> match = engine::World::current().findComponent<ingame_main>();
  if (request.state()->type == P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP::ID)
    co_await reply<P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP>(request);
  else
    co_await reply<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP>(request);
  GameGlobal& global = GameGlobal::Instance();
  if (match && global.currentScene == SCENE::SCENE_GAME && global._nextScene == SCENE::SCENE_NONE)
    global.ChangeScene(SCENE::SCENE_LOBBY);
}

}  // namespace

void leaveMatchBy(const net::Sent& tableRequest) {
  if (tableRequest)
    engine::startFree(awaitTable(tableRequest), "awaitTable");
  else
    GameGlobal::Instance().ChangeScene(SCENE::SCENE_LOBBY);
}

void leaveWatchedMatch() {
  GameGlobal& global = GameGlobal::Instance();
  const bool isLeague = PlayTypeHelper::IsPlayLeagueTournamentMode(global.RoomInfo.playType);
  global.OutMatchRoom();
  leaveMatchBy(isLeague ? NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST()
                        : NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST());
}
