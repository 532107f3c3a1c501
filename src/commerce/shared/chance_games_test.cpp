#include "app/event_states.h"
#include "net/messages/lobby_events.h"
#include "testing/playing.h"

namespace {

struct ChanceGames : Playing {
  void tell(const PACKET_BASE& message) { player().send(message), pass(0.3); }
};

TEST_F(ChanceGames, TheSecondCardEndsAPair) {
  USER_MATCHING_CARD_INFO& board = eventStates().UserMatchingCardInfo;
  board.remainCount = 3, board.openCount = 0;
  P_GC_MATCHING_CARD_RUN turned;
  tell(turned);
  EXPECT_EQ(board.remainCount, 3);
  turned.slot = 1, tell(turned);
  EXPECT_EQ(std::pair(board.remainCount, board.openCount), std::pair(2, 0));
}

}  // namespace
