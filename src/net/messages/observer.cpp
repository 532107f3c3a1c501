#include "net/messages/observer.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CO_PONG, P_CO_LOGIN, P_CO_JOIN_ROOM, P_CO_LEAVE_ROOM, P_CO_CHAT, P_CO_EMOTICON,
                  P_CO_INGAME_ROOM_INFO, P_CO_INGAME_CONTINUE_DATA, P_CO_INGAME_DATA, P_OC_PING,
                  P_OC_CONNECT_OK, P_OC_LOGIN, P_OC_JOIN_ROOM, P_OC_LEAVE_ROOM, P_OC_CONTINUE_DATA_END,
                  P_OC_INGAME_DATA_END, P_OC_CHAT, P_OC_EMOTICON)
}
