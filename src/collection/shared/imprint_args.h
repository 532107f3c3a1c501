// What the popups of imprinting are told.
#pragma once

#include <functional>

#include "collection/shared/imprint_rules.h"
#include "net/messages/imprint.h"

// With the material that is in question, all but the results: IMPRINT_INFO, POPUP_IMPRINT_CHANGE_INFO,
// IMPRINT_ENCHANT, IMPRINT_SUB, POPUP_IMPRINT_UPGRADE_INFO, POPUP_IMPRINT_CHANGE_CONFIRM, IMPRINT_RECOVERY
// and IMPRINT_SELL_POPUP. Each answers by its `okAction`, after the callbacks here.
struct ImprintArg {
  imprint::Attempt attempt = {};
  int64_t owned = 0;                                   // of what a count is chosen of
  std::function<void(int64_t count)> OnRegister = {};  // of those that choose one
  std::function<void(bool)> useMembershipPoint = {};   // only a member is asked
};

// GOODS_POPUP_IMPRINT, SKILL_POPUP_IMPRINT and their _UPGRADE.
struct ImprintResultArg {
  P_GC_IMPRINT_BASE recvPacket = {};
  imprint::Target before = {};
};
