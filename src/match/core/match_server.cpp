#include "match/core/match_server.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "engine/world.h"
#include "match/core/early_messages.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/core/opening.h"
#include "net/game/wire.h"

namespace {

const engine::ComponentClass<MatchServer> registered{"MatchServer"};

engine::Routine open(ingame_main& main, bool isShown) {
  if (isShown) co_await main.moment(OpeningDue{});
  NetworkProcess::Send_CG_LOADING_SUCCESS();
  if (isShown) main.moment(OpeningOver{});
}

}  // namespace

void MatchServer::post(const PACKET_BASE& request) {
  if (const auto main = engine::World::current().findComponent<ingame_main>())
    main->server().send(request);
  else
    net::send(request);
}

void MatchServer::send(const PACKET_BASE& request) { net::send(request); }

void MatchServer::seatPlayers(ingame_main& main) {
  net::takeMessages(main, [&main](MessagePtr message) { main.Receiver(std::move(message)); });
  for (const auto& user : global().Users) main.JoinUser(user);
  hearEarlyMessages(main);
}

bool MatchServer::hasOpening(const ingame_main& main) const {
  return isOnline() && !matchEntry().isContinueGame && !main.IsWatcher();
}

void MatchServer::begin(ingame_main& main) {
  if (matchEntry().isContinueGame) {
    gameState<MatchEntry>().end();
    NetworkProcess::Send_CG_CONTINUE_INGAME();
  } else if (global().isTeamTagObserver) {
    NetworkProcess::Send_CG_DIRECT_OBSERVE_DATA_INFO();
  } else if (main.IsWatcher()) {
    NetworkProcess::DelaySend_CO_INGAME_CONTINUE_DATA();
  } else {
    main.start(open(main, hasOpening(main)));
  }
}
