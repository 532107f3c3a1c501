/*
 * Registers the guild raid, breakthrough and rage gauge match messages.
 */
#include "net/messages/map_raid.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_GUILD_RAID_PLAY_INFO, P_GC_MODIFY_BREAK_THROUGH_VEY, P_GC_UPDATE_RAGE_GAUGE)
}
