#include "net/messages/research.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_USE_CAPSULE, P_CG_GET_REWARD_RESEARCH, P_CG_SELL_CAPSULE, P_GC_USER_CAPSULE,
                  P_GC_USER_RESEARCH_NOTE, P_GC_USER_RESEARCH_LOCKED, P_GC_USE_CAPSULE,
                  P_GC_GET_REWARD_RESEARCH, P_GC_SELL_CAPSULE)
}
