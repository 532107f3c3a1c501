// Asks the server for another flag and other decorations.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {
net::Sent Send_CG_DECO_EQUIP(int32_t decoType, int64_t itemSeq);  // 0: the kind's default
net::Sent Send_CG_DECO_MONTHLY_FREE(int32_t decoType);
net::Sent Send_CG_USER_NATION_CHANGE(int32_t mcc);  // for topaz
}  // namespace NetworkProcess

int64_t flagPrice();  // in topaz
