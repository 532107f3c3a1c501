#include "net/messages/badges.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_USER_BADGE_DATA, P_GC_USE_BADGE_TICKET, P_GC_BADGE_REWARD, P_GC_BADGE_GIFT,
                  P_GC_BADGE_GIFT_LIST, P_GC_BADGE_GIFT_APPROVE, P_CG_USE_BADGE_TICKET, P_CG_BADGE_REWARD,
                  P_CG_BADGE_GIFT, P_CG_BADGE_GIFT_LIST)
}
