// The two mini-games, and the ranking of the penalty kick: `player.state<MiniGames>()`. A test can decide
// what comes of the kicks:
//
//   player().state<servers::MiniGames>().nextPenalty = allGoals;
#pragma once

#include <optional>

#include "data/records/mode_records.h"
#include "servers/answer.h"

namespace servers {

struct MiniGames {
  explicit MiniGames(Player& player);

  USER_MINIGAME_INFO info;         // chargePlayTime: when the last play that is missing comes back
  std::array<int32_t, 2> best{};   // by Define::MINIGAME_TYPE
  std::optional<int32_t> running;  // the type of the game that is being played
  MINIGAME_PENALTY penalty;        // what comes of its kicks
  std::optional<MINIGAME_PENALTY> nextPenalty;
  int32_t rewards = 0;    // how many this game has brought
  int32_t lastStep = -1;  // the step that brought the last one

  // The player's place in the last round of the ranking. A round ends when the player logs out.
  int64_t lastRank = 0, lastScore = 0;
  bool isPaid = false;
};

}  // namespace servers
