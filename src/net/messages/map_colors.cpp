#include "net/messages/map_colors.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_COLORFUL_BLOCK, P_CG_SELECT_COLORFUL_BLOCK_ONOFF,
                  P_GC_SELECT_COLORFUL_BLOCK_ONOFF, P_GC_SELECT_COLORFUL_BLOCK)
}
