// Vey that was lost in a match can be won back a few times a day. Without a try left the offer stands until there is
// one.
#pragma once

#include "app/remembered.h"
#include "app/user_charges.h"
#include "items/wallet_checks.h"

inline bool mustVeyWait() {
  return util::GetRecoverableVey() >= 1 && GetVeyRecoveryCount() < 1 && remembered::veyRecoveryOfferedAt == 0;
}
