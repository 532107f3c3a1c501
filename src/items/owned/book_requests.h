// What the collection books ask: how far the cards' transformations are, a step of one, and handing an item
// in.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_TRANSFORM_SKILL_INFO_LIST(int32_t reqPage);
net::Sent Send_CG_VALUATION_TRANSFORM_SKILL(int32_t id, int64_t itemSeq);
net::Sent Send_CG_USE_COLLECT_ITEM(int32_t index, int64_t itemSeq);

}  // namespace NetworkProcess
