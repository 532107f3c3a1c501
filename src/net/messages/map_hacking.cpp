#include "net/messages/map_hacking.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_HACKING_RESULT, P_CG_SELECT_CRACKING_DATA, P_CG_USE_CRACKING_DATA,
                  P_GC_UPDATE_HACKING_DATA, P_GC_SELECT_CRACKING_DATA, P_GC_SET_CRACKING_DATA)
}
