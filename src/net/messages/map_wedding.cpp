/*
 * Registers the wedding map's one request and four match messages.
 */
#include "net/messages/map_wedding.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_USE_WEDDING_GIFT, P_GC_MOVE_TO_BOUQUET, P_GC_SPWAN_BOUQUET, P_GC_UPDATE_BOUQUET,
                  P_GC_UPDATE_WEDDING_GIFT)
}
