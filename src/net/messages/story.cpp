#include "net/messages/story.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_STORYMODE_MATCH, P_CG_STORYMODE_LIST, P_CG_USE_TUTORIAL, P_CG_SKIP_TUTORIAL,
                  P_GC_USE_TUTORIAL, P_GC_STORYMODE_LIST)
}
