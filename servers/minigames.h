// The two mini-games and the ranking of the penalty kick. `player.state<MiniGames>()`; a test sets what it
// wants to see:
//
//   player().state<servers::MiniGames>().nextPenalty = allGoals;
#pragma once

#include <optional>

#include "data/records/mode_records.h"
#include "servers/answer.h"

namespace servers {

struct MiniGames {
  explicit MiniGames(Player& player);

  USER_MINIGAME_INFO info;         // until then no play is missing
  std::array<int32_t, 2> best{};   // by Define::MINIGAME_TYPE
  std::optional<int32_t> running;  // the type of the game being played
  MINIGAME_PENALTY penalty;        // what its kicks bring
  std::optional<MINIGAME_PENALTY> nextPenalty;
  int32_t rewards = 0;    // that this game has brought
  int32_t lastStep = -1;  // at which it brought one

  // The ranking of the round before. A round ends with the player's logout.
  int64_t lastRank = 0, lastScore = 0;
  bool isPaid = false;
};

}  // namespace servers
