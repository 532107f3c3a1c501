/*
 * Registers the phantom map's request and two match messages.
 */
#include "net/messages/map_phantom.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_USE_PHANTOM, P_GC_UPDATE_PHANTOM, P_GC_PHANTOM_START)
}
