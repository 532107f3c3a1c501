#include "net/messages/powder_mall.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_REFRESH_POWDER_MALL, P_CG_BUY_SLOT_POWDER_MALL, P_CG_BUY_ITEM_POWDER_MALL,
                  P_GC_REFRESH_POWDER_MALL, P_GC_BUY_SLOT_POWDER_MALL, P_GC_BUY_ITEM_POWDER_MALL)
}
