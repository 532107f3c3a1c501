// The ladders: when their rounds are, and how a player stands.
#pragma once

#include "data/records/account_progress.h"

namespace servers {

class Player;

// Gives the player so many points, or takes them when there are less than none, and the grade that they make.
void changeLadderPoints(Player& player, int64_t change);

// To be called once the match's points are in the record. Updates the grade and the odd ranking, and lets the
// player claim the round's reward.
void countRankedMatch(Player& player, bool isWon);

USER_GAMBLER_INFO gamblerOf(const Player& player);  // how far the player is in the season's levels

struct LadderPlace {
  int32_t rank = 0, people = 0;
};
LadderPlace ladderPlaceOf(const Player& player);

}  // namespace servers
