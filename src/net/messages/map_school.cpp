/*
 * Registers the school map's two requests and four match messages.
 */
#include "net/messages/map_school.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_PREDICTION_SCHOOL_CLUB, P_CG_USE_SCHOOL_BADGE, P_GC_PREDICTION_SCHOOL_CLUB,
                  P_GC_SELECT_SCHOOL_CLUB_RESULT, P_GC_USE_SCHOOL_BADGE, P_GC_RUN_SCHOOL_BADGE)
}
