#include "net/game/error_messages.h"

#include "net/game/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_ERROR, P_HC_ERROR, P_OC_ERROR)
}
