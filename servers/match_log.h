// The log of a player's ranked matches, which the friend service tells.
#pragma once

#include "data/records/match_log.h"
#include "data/records/user_equip.h"

namespace servers {

class Player;

// `player.state<MatchLog>()`: what the player has really played, the newest match first.
struct MatchLog {
  std::vector<GameRecordHistory> played;
  void add(GameRecordHistory match);  // the oldest one falls out of a full log
};

// Who sits there, with what. The seat and the result are left to the caller.
PlayerRecord recordOf(const Player& player, const USER_EQUIP_INFO& equip);

}  // namespace servers
