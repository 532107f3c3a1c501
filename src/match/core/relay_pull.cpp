// Who watches gets the match from the relay in batches, and asks for the next whenever one has ended.
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "net/game/wire.h"
#include "net/messages/errors.h"
#include "net/messages/observer.h"

namespace {

void askForMore(bool atOnce) {
  const auto main = engine::World::current().findComponent<ingame_main>();
  if (!main) return;
  main->RequestIngameData = true;
  constexpr float overdue = 10;  // seconds
  if (atOnce) main->ElapsedTimeSinceRequestIngameData = overdue;
}

const net::Store snapshotEnds{[](const P_OC_CONTINUE_DATA_END&) { askForMore(true); }};
const net::Store batchEnds{[](const P_OC_INGAME_DATA_END&) { askForMore(false); }};
const net::Store nothingNew{[](const P_OC_ERROR& error) {
  if (error.errorCode == PACKET_ERROR_CODE::ERROR_OBSERVER_INGAME_DATA) askForMore(false);
}};

}  // namespace
