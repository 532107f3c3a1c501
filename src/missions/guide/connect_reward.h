// The rewards for staying connected: how long the player has been here, and which steps that has reached.
#pragma once

#include "core/game_state.h"
#include "data/records/account_progress.h"
#include "data/records/banners.h"
#include "net/game/wire.h"

struct CONNECT_REWARD_INFO;

struct ConnectReward {
  USER_CONNECT_KEEP_REWARD info;  // as it was told; elapsed() adds the time since then

  int64_t elapsed() const;
  std::vector<const CONNECT_REWARD_INFO*> steps() const;  // of this kind of player, as they hold now
  int32_t reached() const;
  int64_t untilNext() const;  // seconds; 0: all are reached
  bool hasReward() const { return info.rewardID < reached(); }
  bool isFor(const USER_GUIDE_POPUP& entry) const;
};
inline ConnectReward& connectReward() { return gameState<ConnectReward>(); }

namespace NetworkProcess {
net::Sent Send_CG_USER_CONNECT_KEEP_REWARD();
net::Sent Send_CG_USER_CONNECT_KEEP_REWARD_INFO();
}  // namespace NetworkProcess
