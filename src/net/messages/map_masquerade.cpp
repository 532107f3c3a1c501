/*
 * Registers the masquerade's one request and four match messages.
 */
#include "net/messages/map_masquerade.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_MASQUERADE, P_GC_START_MASQUERADE, P_GC_SELECT_MASQUERADE,
                  P_GC_STATE_MASQUERADE, P_GC_UPDATE_MASQUERADE)
}
