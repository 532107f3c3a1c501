// The stairs stand still while their player pauses. All else about the mini-games is in minigames.cpp.
#include "net/messages/mini_games.h"
#include "servers/servers.h"

namespace servers {
namespace {

const Answer pause{[](Player& player, const P_CG_MINIGAME_PAUSE& request) {
  P_GC_MINIGAME_PAUSE reply;
  reply.isPause = request.isPause;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
