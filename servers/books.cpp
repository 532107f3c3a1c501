// The collection books: no card is on its way to a transformation.
#include "net/messages/lobby_events.h"
#include "servers/servers.h"

namespace servers {
namespace {

const Answer transformations{[](Player& player, const P_CG_TRANSFORM_SKILL_INFO_LIST&) {
  player.send(P_GC_TRANSFORM_SKILL_INFO_LIST());
}};

}  // namespace
}  // namespace servers
