// Selling and transforming cards, and choosing the subscription's. Decks and locks are in
// items/owned/equipping.h.
#pragma once

#include <array>

#include "net/game/wire.h"

inline constexpr int32_t noSubscriptionCard = -1;  // stands for the card of the day

namespace NetworkProcess {

// Serial numbers; unused places are 0.
net::Sent Send_CG_SKILLCARD_SELL(const std::array<int64_t, 10>& sellList);
net::Sent Send_P_CG_SUBSCRIPTION_SKILLCARD_EQUIP(int32_t skillId);
net::Sent Send_CG_REWARD_TRANSFORM_SKILL(int32_t id, int64_t itemSeq);

}  // namespace NetworkProcess
