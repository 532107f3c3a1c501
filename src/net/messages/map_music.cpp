/*
 * Registers one request and four match messages for concerts and musicals.
 */
#include "net/messages/map_music.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_HIDDEN, P_GC_ON_CONCERT, P_GC_SELECT_CONCERT_BLOCK, P_GC_UPDATE_MUSICAL_MISSION,
                  P_GC_UPDATE_MUSICAL_MAINACTOR)
}
