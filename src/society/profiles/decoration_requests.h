// Asks the server for another country's flag and for other decorations.
#pragma once

#include "net/game/wire.h"

class UIRootEx;

namespace NetworkProcess {
net::Sent Send_CG_DECO_EQUIP(int32_t decoType, int64_t itemSeq);  // 0: the kind's default
net::Sent Send_CG_DECO_MONTHLY_FREE(int32_t decoType);
net::Sent Send_CG_USER_NATION_CHANGE(int32_t mcc);  // for topaz, unless the player has no country yet
}  // namespace NetworkProcess

int64_t flagPrice();  // in topaz, for another country than the first
// Asks whether to change the player's country, or says why that can't be. `sent` is called after the request.
void askToChangeCountry(UIRootEx& asker, int32_t mcc, std::function<void()> sent = {});
