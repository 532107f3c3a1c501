/*
 * Registers the schedule and reward messages of the world run.
 */
#include "net/messages/world_run.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_REFRESH_WORLD_RUN_SCHEDULE, P_CG_WORLD_RUN_REWARD, P_GC_REFRESH_WORLD_RUN_SCHEDULE,
                  P_GC_WORLD_RUN_REWARD)
}
