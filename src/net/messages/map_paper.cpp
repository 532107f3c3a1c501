/*
 * Registers the paper map's one request and five match messages.
 */
#include "net/messages/map_paper.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_PAPER, P_GC_SELECT_PAPER, P_GC_ACTIVE_PAPER, P_GC_SELECT_PAPER_CITY,
                  P_GC_SELECT_PAPER_CITY_BLOCK, P_GC_PAPER_TRIGGER_INFO)
}
