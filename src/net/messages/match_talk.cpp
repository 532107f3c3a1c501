/*
 * Enters ten message classes into the registry, where they are then found by id.
 */
#include "net/messages/match_talk.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SHARED_STATUS, P_CG_EMOTICON, P_CG_INGAME_CHAT, P_GC_SHARED_STATUS, P_GC_EMOTICON,
                  P_GC_INGAME_CHAT, P_GC_SHOW_STRINGKEY_POPUP, P_GC_LOG, P_GC_EFFECT_SCRIPT, P_GC_SHOW_POPUP)
}
