#include "app/event_states.h"
#include "engine/broker.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby_events.h"
#include "testing/playing.h"

namespace {

struct ChanceGames : Playing {
  void tell(const PACKET_BASE& message) { player().send(message), pass(0.3); }
};

TEST_F(ChanceGames, TheJackpotIsAnnouncedOnceItsWinnersAreKnown) {
  int announced = 0;
  const auto heard = engine::Broker::common().received<P_GC_JACKPOT_BUY>().listen(
      [&](const P_GC_JACKPOT_BUY&) { ++announced; });
  servers().delay("/friend/GetJackpotHistoryList", 1);
  tell(P_GC_JACKPOT_BUY());
  EXPECT_EQ(announced, 0);
  pass(1.5);
  EXPECT_EQ(announced, 1);
}

}  // namespace
