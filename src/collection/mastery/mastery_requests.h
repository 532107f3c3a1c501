// Lighting the nodes of a mastery board, and taking its rewards. Fragments are made on the screens of the
// items.
#pragma once

#include "collection/mastery/mastery_board.h"
#include "net/game/wire.h"

namespace NetworkProcess {

// The pages after the first are asked for automatically.
net::Sent Send_CG_REFRESH_MASTERY_INFO(int32_t reqNum);
net::Sent Send_CG_MASTERY_RUN(int32_t masteryId, int32_t masteryType,
                              mastery::MASTERY_CURRENCY_TYPE currencyType);
net::Sent Send_CG_MASTERY_REWARD(int32_t masteryId, int32_t masteryType);  // takes the board's next reward
net::Sent Send_CG_MASTERY_ABILITY_GACHA(int32_t masteryId, int32_t masteryType);

}  // namespace NetworkProcess
