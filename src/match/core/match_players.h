// Who plays in a match.
#pragma once

#include <memory>
#include <vector>

#include "match/core/player.h"

struct MatchPlayers {
  static constexpr int64_t nobody = INT64_MIN;  // -1 is the bank, and the owner of a free block

  // The account that results are booked to, and whose seat the screen is laid out for; `nobody` for who
  // watches. Whether something is "mine" is ingame_main::IsLocalPlayer.
  int64_t CurrentMyPlayerID = nobody;
  std::vector<std::unique_ptr<Player>> _players;  // in the order in which they joined

  int64_t PreRankpointLadder = 0;  // of that player when the match began
  int64_t LoseRankpointLadder = 0;
  int32_t GainExp = 0;

  Player* GetPlayer(int64_t playerID) const;     // none for an id that nobody has
  Player& ExpectPlayer(int64_t playerID) const;  // throws std::out_of_range then
  static bool IsComputer(int64_t playerID) { return playerID <= Define::AI_USER_START_ID; }
};
