#include "net/messages/league_winners.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_GC_LEAGUE_TOURNAMENT_WINNER)
}
