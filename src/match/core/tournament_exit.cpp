/*
 * Leads out of a match, to the bracket of its tournament or to the lobby. A watcher's wish goes to
 * the relay first, and leaveWithoutAnswer() acts after five seconds without an answer; with no
 * relay connected, leaveWatchedMatch() runs at once. It stops the match, gives up the room and
 * asks for the group's table through leaveToBracket(). leaveMatchBy() notes the match in
 * LeftMatch, which isMatchLeft() reads, and awaitTable() falls back on the lobby when the reply
 * has led nowhere.
 */
#include "match/core/tournament_exit.h"

#include "app/game_global.h"
#include "app/tournament_state.h"
#include "engine/log.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "net/game/network_manager.h"
#include "net/messages/observer.h"
#include "rules/play_type_helper.h"
#include "ui/replies.h"

namespace {

struct LeftMatch {
  engine::Ref<ingame_main> main;
};

engine::Routine awaitTable(net::Sent request) {
  // Taken before the wait, so that the test below is about this match even if leaveMatchBy() has
  // noted another by then.
  const engine::Ref<ingame_main> match = gameState<LeftMatch>().main;
  if (request.state()->type == P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP::ID)
    co_await reply<P_GC_TOURNAMENT_MATCHTABLE_IN_GROUP>(request);
  else
    co_await reply<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP>(request);
  // A scene that is already chosen stays, as the lobby would replace it.
  if (match && global().isInMatch() && global()._nextScene == SCENE::SCENE_NONE)
    global().ChangeScene(SCENE::SCENE_LOBBY);
}

// Leaves a watched match when its relay does not answer, because it may be too busy.
engine::Routine leaveWithoutAnswer() {
  constexpr double patience = 5;  // seconds
  const engine::Ref<ingame_main> match = engine::World::current().findComponent<ingame_main>();
  co_await engine::realSeconds(patience);
  // The match or the connection may have ended during the wait, and then there is nothing left to
  // leave.
  if (!match || !net::isConnected(net::Line::observer)) co_return;
  engine::logWarning("the relay does not answer");
  NetworkManager::Instance().Disconnect_Observer();
  leaveWatchedMatch();
}

}  // namespace

void leaveMatchBy(const net::Sent& tableRequest) {
  gameState<LeftMatch>().main = engine::World::current().findComponent<ingame_main>();
  if (tableRequest)
    engine::startFree(awaitTable(tableRequest), "awaitTable");
  else
    global().ChangeScene(SCENE::SCENE_LOBBY);
}

bool isMatchLeft() { return gameState<LeftMatch>().main.alive(); }

void leaveToBracket(PlayKind playType) {
  const bool isLeague = PlayTypeHelper::IsPlayLeagueTournamentMode(playType);
  leaveMatchBy(isLeague ? NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST()
                        : NetworkProcess::Send_CG_TOURNAMENT_MATCHTABLE_IN_GROUP_LAST());
}

void leaveWatchedMatch() {
  // Read first, because the room is given up below.
  const int32_t playType = global().RoomInfo.playType;
  if (const auto match = engine::World::current().findComponent<ingame_main>())
    match->StopPlaying();  // it has no seats without its room, and stays until the bracket is told
  global().OutMatchRoom();
  const bool hasBracket =
      PlayTypeHelper::IsPlayTournamentMode(playType) || PlayTypeHelper::IsPlayLeagueTournamentMode(playType);
  // The table that is kept may be another contest's.
  if (!hasBracket && !tournaments()._playFromBeginning) return global().ChangeScene(SCENE::SCENE_LOBBY);
  // A play type of neither kind also gets here when _playFromBeginning is set, and then the cup's
  // table is requested.
  leaveToBracket(playType);
}

void NetworkProcess::Send_CO_LEAVE_ROOM() {
  if (net::isConnected(net::Line::observer)) {
    net::send(net::Line::observer, P_CO_LEAVE_ROOM());
    engine::startFree(leaveWithoutAnswer(), "leaveWithoutAnswer");
  } else if (global().isInMatch()) {
    leaveWatchedMatch();
  }
}
