#include "net/messages/jackpot.h"

#include "net/messages/message_registry.h"

namespace {
REGISTER_MESSAGES(P_CG_REFRESH_JACKPOT_INFO, P_CG_JACKPOT_BUY, P_CG_JACKPOT_RECEIVE_HISTORY_REWARD,
                  P_GC_REFRESH_JACKPOT_INFO, P_GC_JACKPOT_BUY, P_GC_JACKPOT_RECEIVE_HISTORY_REWARD)
}
