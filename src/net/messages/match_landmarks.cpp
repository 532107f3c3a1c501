/*
 * Passes the four enhanced-landmark message types to REGISTER_MESSAGES, inside an unnamed
 * namespace.
 */
#include "net/messages/match_landmarks.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_RUN_ENHANCED_LANDMARK, P_GC_ENHANCED_LANDMARK_BUILD,
                  P_GC_UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT,
                  P_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS)
}
