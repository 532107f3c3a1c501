#include "net/messages/errors.h"

#include "net/messages/message_registry.h"

namespace {
// Puts the three protocols' error messages into the message registry.
REGISTER_MESSAGES(P_GC_ERROR, P_HC_ERROR, P_OC_ERROR)
}
