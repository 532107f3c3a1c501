#include "net/messages/lobby.h"

#include "net/messages/message_registry.h"

void P_GC_CHEAT_COMMAND::take(const data::Text<257>& field, int32_t size, size_t at) {
  if (size < 0 || size > std::ssize(field.bytes))
    throw data::CodecError(
        "has a command of " + std::to_string(size) + " bytes before offset " + std::to_string(at), at);
  command.assign(field.bytes.data(), size);
}

namespace {
REGISTER_MESSAGES(P_CG_USE_APP_REVIEW, P_CG_USER_INFO, P_CG_USER_DETAIL_INFO, P_CG_UPDATE_USER_INFO,
                  P_CG_CHEAT_COMMAND, P_CG_SCHEDULE_INFO, P_GC_USER_GAMBLER_INFO, P_GC_CHEAT_COMMAND,
                  P_GC_NOTICE_CHAT, P_GC_USE_APP_REVIEW, P_GC_USER_INFO, P_GC_USER_DETAIL_INFO,
                  P_GC_USER_LEVEL_UP, P_GC_REFRESH_WEB_DATA, P_GC_UI_LOCK_INFO, P_GC_USER_GAMBLER_LEVEL_UP,
                  P_GC_SCHEDULE_INFO)
}
