/*
 * Passes the four mini-battle message types to REGISTER_MESSAGES.
 */
#include "net/messages/match_mini_battles.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_MINI_BATTLE_SELECT, P_GC_ON_MINI_BATTLE, P_GC_MINI_BATTLE_SELECT,
                  P_GC_MINI_BATTLE_RESULT)
}
