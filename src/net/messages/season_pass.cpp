#include "net/messages/season_pass.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_REFRESH_DUELIST_SCHEDULE, P_CG_REFRESH_DUELIST_INFO, P_CG_REWARD_DUELIST,
                  P_CG_LEVELUP_DUELIST, P_GC_REFRESH_DUELIST_SCHEDULE, P_GC_REFRESH_DUELIST_INFO,
                  P_GC_REWARD_DUELIST, P_GC_LEVELUP_DUELIST)
}
