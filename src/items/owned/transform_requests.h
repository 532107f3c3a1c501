// How far the cards' transformations are, and a step of one.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_TRANSFORM_SKILL_INFO_LIST(int32_t reqPage);
net::Sent Send_CG_VALUATION_TRANSFORM_SKILL(int32_t id, int64_t itemSeq);

}  // namespace NetworkProcess
