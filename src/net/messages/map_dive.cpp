#include "net/messages/map_dive.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_DIVE_SKILL_WAVE_INFO, P_CG_USE_REST_AREA_ITEM, P_GC_DIVING_ZONE_INFO,
                  P_GC_DIVE_SKILL_WAVE_INFO, P_GC_GET_REST_AREA_ITEM, P_GC_USE_REST_AREA_ITEM)
}
