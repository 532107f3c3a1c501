/*
 * Registers the trial messages that have a packet id; P_CG_TRIAL_BASE has none and stays out.
 */
#include "net/messages/trial.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_REFRESH_TRIAL_SCHEDULE, P_CG_USER_TRIAL_INFO, P_CG_TRIAL_PRESET_CHANGE,
                  P_CG_TRIAL_RESET, P_CG_TRIAL_MATCH, P_GC_TRIAL_PRESET_CHANGE, P_GC_TRIAL_RESET,
                  P_GC_REFRESH_TRIAL_SCHEDULE, P_GC_USER_TRIAL_INFO)
}
