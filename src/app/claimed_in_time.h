// Rewards that can be had for some time only. They are claimed wherever the player is, except in a match:
//
//   const TimedRecord reward = claimedInTime<isRewardDue, claimReward>();
#pragma once

#include "app/timed_records.h"
#include "core/game_state.h"
#include "engine/random.h"

// All who wait for them are owed them from the same second on, so their claims are scattered over a minute. Who comes
// later, from a login or a match, claims at once: the time may be nearly over. A refusal is shown to the player, so the
// longer a reward is refused, the more seldom it is claimed.
template <bool (*isDue)(), void (*claim)()>
TimedRecord claimedInTime() {
  constexpr int minute = 60, moment = 5;
  struct Claim {
    int64_t first = 0, next = 0, notDueAt = 0;
  };
  return {{.ask =
               [] {
                 Claim& own = gameState<Claim>();
                 own.next = now() + std::max<int64_t>(minute, now() - own.first);
                 claim();
               },
           .end =
               [] {
                 Claim& own = gameState<Claim>();
                 const bool hasWaited = now() - own.notDueAt <= moment;
                 if (own.first == 0)
                   own.first = own.next = now() + (hasWaited ? engine::random::range(1, minute) : 0);
                 return own.next;
               },
           .isWanted = isDue,
           .forget = [] { gameState<Claim>() = {.notDueAt = now()}; }}};
}
