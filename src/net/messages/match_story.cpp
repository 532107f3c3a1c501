/*
 * Passes the three quest message types to REGISTER_MESSAGES.
 */
#include "net/messages/match_story.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_STORYMODE_QUEST, P_GC_STORYMODE_END, P_GC_UPDATE_USER_INGAME_QUEST)
}
