// What the research screens ask the server. Their replies keep capsules, notes and the wallet up to date.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_USE_CAPSULE(int32_t chapter_id, int32_t useItemType, int32_t capsuleId, int32_t useCount);
net::Sent Send_CG_GET_REWARD_RESEARCH(int32_t chapter_id, int32_t chapterIdx);
net::Sent Send_CG_SELL_CAPSULE(int32_t chapter_id, int32_t quantity);

}  // namespace NetworkProcess
