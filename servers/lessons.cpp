// The lessons: what the player learns is remembered, and some give the thing that they are about.
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "net/messages/story.h"
#include "servers/servers.h"

namespace servers {
namespace {

constexpr int32_t done = 1;

const Answer skip{[](Player& player, const P_CG_SKIP_TUTORIAL& request) {
  player.privilege.tutorial.at(request.tutorialIndex) = done;
}};

const Answer use{[](Player& player, const P_CG_USE_TUTORIAL& request) {
  const TUTORIAL_INFO* row = DataManager::get().GetTutorial(request.tutorialIndex);
  if (!row) return player.refuse(PACKET_ERROR_CODE::ERROR_USE_TUTORIAL);
  P_GC_USE_TUTORIAL reply;
  reply.tutorialIndex = request.tutorialIndex;
  reply.state = player.privilege.tutorial.at(request.tutorialIndex) = request.state;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
