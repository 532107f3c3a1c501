#include "match/core/relay_pull.h"

#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "net/game/wire.h"
#include "net/messages/errors.h"
#include "net/messages/observer.h"

namespace {

struct RelayPull {
  bool hasBegun = false;  // the snapshot is here, and what follows is asked for
};

void askForMore(bool atOnce) {
  const auto main = engine::World::current().findComponent<ingame_main>();
  if (!main) return;
  main->state<RelayPull>().hasBegun = true;
  main->RequestIngameData = true;
  constexpr float overdue = 10;  // seconds
  if (atOnce) main->ElapsedTimeSinceRequestIngameData = overdue;
}

const net::OnMessage snapshotEnds{[](const P_OC_CONTINUE_DATA_END&) { askForMore(true); }};
const net::OnMessage batchEnds{[](const P_OC_INGAME_DATA_END&) { askForMore(false); }};
// There is nothing new yet, or the relay can't tell it now. Who didn't ask again would see the match stand still.
const net::OnMessage refused{[](const P_OC_ERROR&) {
  const auto main = engine::World::current().findComponent<ingame_main>();
  if (main && main->state<RelayPull>().hasBegun) askForMore(false);
}};

}  // namespace

bool endRelayPull() {
  const auto main = engine::World::current().findComponent<ingame_main>();
  return main && !std::exchange(main->_isObserveFinish, true);
}
