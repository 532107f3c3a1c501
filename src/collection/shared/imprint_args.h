// The arguments of the imprint popups.
#pragma once

#include <functional>

#include "collection/shared/imprint_rules.h"
#include "net/messages/imprint.h"

// The argument of the popups around an attempt and a sale: IMPRINT_INFO, POPUP_IMPRINT_CHANGE_INFO,
// IMPRINT_ENCHANT, IMPRINT_SUB, POPUP_IMPRINT_UPGRADE_INFO, POPUP_IMPRINT_CHANGE_CONFIRM, IMPRINT_RECOVERY
// and IMPRINT_SELL_POPUP. On "OK" a popup calls the callbacks here first, then its `okAction`.
struct ImprintArg {
  imprint::Attempt attempt = {};
  int64_t owned = 0;  // how many the player has, for a popup that asks for a count
  std::function<void(int64_t count)> OnRegister = {};  // takes the count that was chosen
  std::function<void(bool)> useMembershipPoint = {};   // called only if the popup offered it
};

// GOODS_POPUP_IMPRINT, SKILL_POPUP_IMPRINT and their _UPGRADE.
struct ImprintResultArg {
  P_GC_IMPRINT_BASE recvPacket = {};
  imprint::Target before = {};
};
