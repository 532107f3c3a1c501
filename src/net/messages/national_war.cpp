#include "net/messages/national_war.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_USER_NATION_CHANGE, P_GC_NTF_WAR_STATE, P_GC_INTERLEAGUE_NATION_SELECT,
                  P_GC_INTERLEAGUE_NATION_CHANGE, P_GC_INTERLEAGUE_RECORD_UPDATED, P_GC_INTERLEAGUE_INFO,
                  P_GC_INTERLEAGUE_NEW_NATION_RANKING)
}
