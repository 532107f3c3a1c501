/*
 * Registers two requests and four match messages for the tarot maps.
 */
#include "net/messages/map_tarot.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_TAROT, P_CG_SELECT_FOUR_TAROT, P_GC_SELECT_TAROT, P_GC_ACTIVE_TAROT,
                  P_GC_SELECT_FOUR_TAROT, P_GC_ACTIVE_FOUR_TAROT)
}
