// Who stands on a block of the board.
#pragma once

#include <ranges>

#include "match/core/match_players.h"

// Without the bankrupt, who have left the board.
inline auto playersOn(const MatchPlayers& match, int32_t blockId) {
  return match._players | std::views::filter([blockId](const auto& player) {
           return !player->Bankruptcy && player->CurrentBlockId() == blockId;
         });
}
