// Vey that was lost in a match can be won back a few times a day. Without a try left the offer stands until there is
// one.
#pragma once

#include "app/remembered.h"
#include "app/user_charges.h"
#include "core/game_state.h"
#include "items/wallet_checks.h"

inline bool mustVeyWait() {
  return util::GetRecoverableVey() >= 1 && GetVeyRecoveryCount() < 1 && remembered::veyRecoveryOfferedAt == 0;
}

// The loss for which the player has declined the emergency support while that offer stands. Told to the server, it
// would give up both.
struct DeclinedSupport {
  int64_t vey = 0;
};
