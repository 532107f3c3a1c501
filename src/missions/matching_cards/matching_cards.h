// The matching cards as the servers have told them: their season, and how the player's lie.
#pragma once

#include "core/game_state.h"
#include "core/time_window.h"
#include "data/records/lobby_events.h"
#include "data/records/season_schedules.h"
#include "net/game/wire.h"

struct MatchingCards {
  MATCHING_CARD_SCHEDULE MatchingCardSchedule;
  USER_MATCHING_CARD_INFO UserMatchingCardInfo;

  TimeWindow season() const { return {MatchingCardSchedule.startTime, MatchingCardSchedule.endTime}; }
};
inline MatchingCards& matchingCards() { return gameState<MatchingCards>(); }

// Told by `publish` when a card was turned.
struct EVENT_MATCHING_CARD_INFO {
  int32_t slotId = 0, openCount = 0;
  bool isFirstReward = false, isReward = false;
};

namespace util {
inline bool CanMatchingCard() { return matchingCards().season().isOpen(TimeWindow::withEnd); }
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_MATCHING_CARD_SCHEDULE();
net::Sent Send_CG_REFRESH_MATCHING_CARD_INFO();
net::Sent Send_CG_USER_MATCHING_CARD_RUN(int32_t slotId);
}  // namespace NetworkProcess
