// The requests of the lobby's small games of chance. Their replies are stored whatever screen is shown.
#pragma once

#include "core/game_state.h"
#include "data/records/item_base.h"
#include "data/records/lobby_events.h"
#include "net/game/wire.h"

// --- told by `publish`, to the games that are open

struct EVENT_MATCHING_CARD_INFO {
  int32_t slotId = 0, openCount = 0;
  bool isFirstReward = false, isReward = false;
};
struct EVENT_REFRESH_UPDOWN {
  std::array<ITEM_BASE, 2> _reward{};
  bool isImmediate = false;
};

inline USER_RPS_INFO& userRPSInfo() { return gameState<USER_RPS_INFO>(); }

namespace NetworkProcess {

net::Sent Send_CG_ODD_RANK_REWARD();
net::Sent Send_CG_REWARD_RPS_STREAK();
net::Sent Send_CG_GP_GACHA_RUN();
net::Sent Send_CG_UP_DOWN_THROW();
net::Sent Send_CG_JACKPOT_BUY();
net::Sent Send_CG_USER_MATCHING_CARD_RUN(int32_t slotId);
net::Sent Send_CG_PLAY_RPS(int32_t mode);
net::Sent Send_CG_GP_GACHA_TOKEN_REWARD(const std::vector<int32_t>& tokenIds);
net::Sent Send_CG_STEPPING_STONE_RUN(int32_t stepId);
net::Sent Send_CG_UP_DOWN_SELECT(int32_t slotIndex);
net::Sent Send_CG_JACKPOT_RECEIVE_HISTORY_REWARD(int32_t historySeason);

}  // namespace NetworkProcess
