/*
 * Registers the four requests and five match messages about magic cards, magic girls and potions.
 */
#include "net/messages/map_magic.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_SELECT_MAGIC_CARD, P_CG_USE_MAGICCARD, P_CG_SELECT_MAGIC_GIRL, P_CG_UPDATE_POTION,
                  P_GC_SELECT_MAGIC_CARD, P_GC_SET_MAGIC_CARD, P_GC_USE_MAGIC_CARD, P_GC_SELECT_MAGIC_GIRL,
                  P_GC_UPDATE_POTION)
}
