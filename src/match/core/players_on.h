// Some of the players of a match: who stands on a block, and who plays against somebody. Without the bankrupt,
// who have left the board.
#pragma once

#include <ranges>

#include "match/core/ingame_main.h"

inline auto playersOn(const MatchPlayers& match, int32_t blockId) {
  return match._players | std::views::filter([blockId](const auto& player) {
           return !player->Bankruptcy && player->CurrentBlockId() == blockId;
         });
}

inline auto opponentsOf(const ingame_main& main, int64_t playerID) {
  return main._players | std::views::filter([&main, playerID](const auto& player) {
           return !player->Bankruptcy && !main.IsSameTeam(player->PlayerID(), playerID);
         });
}
