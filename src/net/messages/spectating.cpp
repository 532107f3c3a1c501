#include "net/messages/spectating.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_JOIN_DIRECT_ROOM, P_GC_JOIN_DIRECT_ROOM)
}
