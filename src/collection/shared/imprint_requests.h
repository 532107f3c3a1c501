// What imprinting asks of the game server. The replies change the inventory wherever the player is.
#pragma once

#include "collection/shared/imprint_rules.h"
#include "engine/routine.h"
#include "net/game/wire.h"
#include "net/messages/imprint.h"

namespace NetworkProcess {

net::Sent Send_CG_IMPRINT_SKILLCARD_RECALL(int64_t itemSeq);
net::Sent Send_CG_IMPRINT_GOODS_RECALL(int64_t itemSeq);
net::Sent Send_P_CG_IMPRINT_MATERIAL_SELL(const imprint::Stacks& stacks);  // the first ten

}  // namespace NetworkProcess

namespace imprint {

// Sets, changes or raises the imprint. Nothing when that is refused or the connection is lost.
engine::Task<std::optional<P_GC_IMPRINT_BASE>> request(Attempt attempt, bool useMembership);

}  // namespace imprint
