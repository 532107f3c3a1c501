#include "net/messages/decoration.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_DECO_EQUIP_INFO, P_CG_DECO_EQUIP, P_CG_DECO_MONTHLY_FREE, P_GC_DECO_EQUIP_INFO,
                  P_GC_DECO_MONTHLY_FREE, P_GC_DECO_EQUIP)
}
