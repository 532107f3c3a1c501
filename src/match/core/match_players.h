// Who plays in a match.
#pragma once

#include <utility>
#include <vector>

#include "match/core/owned.h"
#include "match/core/player.h"

struct MatchPlayers {
  static constexpr int64_t nobody = INT64_MIN;  // -1 is the bank, and the owner of a free block

  // The account that results are booked to, and whose seat the screen is laid out for; `nobody` for who
  // watches. Whether something is "mine" is ingame_main::IsLocalPlayer.
  int64_t CurrentMyPlayerID = nobody;
  std::vector<Owned<Player>> _players;  // in the order in which they joined

  int64_t PreRankpointLadder = 0;  // of that player when the match began
  // What the match has cost and brought that player, for the questions at the ways out and the result. Both stay 0
  // until the player is bankrupt, leaves or has lost.
  int64_t LoseRankpointLadder = 0;
  int32_t GainExp = 0;
  void keepOwnLoss(int32_t exp, int64_t ladderChange);  // as the server tells it then

  const Player* GetPlayer(int64_t playerID) const;     // none for an id that nobody has
  const Player& ExpectPlayer(int64_t playerID) const;  // throws std::out_of_range then
  Player* GetPlayer(int64_t playerID) {
    return const_cast<Player*>(std::as_const(*this).GetPlayer(playerID));
  }
  Player& ExpectPlayer(int64_t playerID) {
    return const_cast<Player&>(std::as_const(*this).ExpectPlayer(playerID));
  }
  static bool IsComputer(int64_t playerID) { return playerID <= Define::AI_USER_START_ID; }
};
