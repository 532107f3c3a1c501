#include "match/core/relay_pull.h"

#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "net/game/wire.h"
#include "net/messages/errors.h"
#include "net/messages/observer.h"

namespace {

constexpr float pause = 1, longestWait = 10;  // seconds; the controller asks after the pause

void askForMoreIn(float seconds) {
  const auto main = engine::World::current().findComponent<ingame_main>();
  if (!main) return;
  main->state<RelayPull>().hasBegun = true;
  main->RequestIngameData = true;
  main->ElapsedTimeSinceRequestIngameData = pause - seconds;
}

// An answer may never come. One that came later than this would show its moves twice.
engine::Routine askAfterSilence(ingame_main& main) {
  constexpr float longestSilence = 45;
  for (float silentFor = 0; !main._isObserveFinish; co_await engine::nextFrame()) {
    silentFor = main.RequestIngameData ? 0 : silentFor + engine::World::current().time.frame;
    if (silentFor > longestSilence) askForMoreIn(0);
  }
}

const net::OnMessage snapshotEnds{[](const P_OC_CONTINUE_DATA_END&) {
  askForMoreIn(0);
  if (const auto main = engine::World::current().findComponent<ingame_main>())
    main->restart(askAfterSilence(*main), "askAfterSilence");
}};
// Players can say more in a second than a batch brings. Who rested after each would fall behind for good.
const net::OnMessage batchEnds{[](const P_OC_INGAME_DATA_END&) {
  const auto main = engine::World::current().findComponent<ingame_main>();
  const auto saidAt = main ? std::exchange(main->state<RelayPull>().saidAt, {}) : std::nullopt;
  const bool isBehind = saidAt && *saidAt + 2 * pause < main->ElapsedTimeSinceGameStart;
  askForMoreIn(isBehind ? 0 : pause);
}};
// There is nothing new yet, or the relay can't tell it now. Who didn't ask again would see the match stand still.
// Another refusal may be that of a cheer, though, and who asked twice would see each move twice.
const net::OnMessage refused{[](const P_OC_ERROR& error) {
  const auto main = engine::World::current().findComponent<ingame_main>();
  if (!hasRelayPullBegun() || main->RequestIngameData) return;
  askForMoreIn(error.errorCode == PACKET_ERROR_CODE::ERROR_OBSERVER_INGAME_DATA ? pause : longestWait);
}};

}  // namespace

bool endRelayPull() {
  const auto main = engine::World::current().findComponent<ingame_main>();
  return main && !std::exchange(main->_isObserveFinish, true);
}

bool hasRelayPullBegun() {
  const auto main = engine::World::current().findComponent<ingame_main>();
  return main && main->state<RelayPull>().hasBegun;
}
