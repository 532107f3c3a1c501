#include "match/core/match_players.h"

#include "match/core/lost_points.h"

const Player* MatchPlayers::GetPlayer(int64_t playerID) const {
  for (const auto& player : _players)
    if (player->PlayerID() == playerID) return player.get();
  return nullptr;
}

void MatchPlayers::keepOwnLoss(int32_t exp, int64_t ladderChange) {
  GainExp = exp;
  LoseRankpointLadder = lostPoints(PreRankpointLadder, ladderChange);
}

const Player& MatchPlayers::ExpectPlayer(int64_t playerID) const {
  const Player* player = GetPlayer(playerID);
  if (!player) throw std::out_of_range("nobody in the match has the id " + std::to_string(playerID));
  return *player;
}
