/*
 * Registers the western map's one request and three match messages.
 */
#include "net/messages/map_western.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_WESTERN_SPECIAL_BLOCK, P_GC_UPDATE_WESTERN_INFO, P_GC_SPWAN_WESTERN_WEAPON,
                  P_GC_WESTERN_SPECIAL_BLOCK)
}
