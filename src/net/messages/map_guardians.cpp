#include "net/messages/map_guardians.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_BT_YELLOW_DRAGON, P_CG_USE_GUARDIAN_ABILITY, P_GC_SET_GUARDIAN_POINT,
                  P_GC_UPDATE_USER_GUARDIAN_POINT, P_GC_SELECT_BT_YELLOW_DRAGON, P_GC_UPDATE_GUARDIAN_ABILITY)
}
