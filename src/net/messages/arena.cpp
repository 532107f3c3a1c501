#include "net/messages/arena.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_MATCHUP_ARENA_EQUIP_INFO, P_CG_MATCHUP_ARENA_EQUIP, P_CG_MATCHUP_ARENA_GIVEUP,
                  P_GC_MATCHUP_ARENA_EQUIP, P_GC_MATCHUP_ARENA_EQUIP_INFO, P_GC_MATCHUP_ARENA_GIVEUP)
}
