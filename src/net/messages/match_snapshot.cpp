/*
 * Passes the six message types for continuing and observing to REGISTER_MESSAGES, in an unnamed
 * namespace.
 */
#include "net/messages/match_snapshot.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_CONTINUE_INGAME, P_CG_DIRECT_OBSERVE_DATA_INFO, P_GC_CONTINUE_DATA_INFO,
                  P_GC_DIRECT_OBSERVE_DATA_INFO, P_GC_EXIT_DIRECT_OBSERVE, P_GC_EXIT_TEAM_TAG_OBSERVE)
}
