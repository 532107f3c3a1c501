// The ladders: when their rounds are, and how a player stands.
#pragma once

#include <cstdint>

namespace servers {

class Player;

// After its points are booked: the grade, a place in the odd ranking, and a claim to the round's reward.
void countRankedMatch(Player& player, bool isWon);

struct LadderPlace {
  int32_t rank = 0, people = 0;
};
LadderPlace ladderPlaceOf(const Player& player);

}  // namespace servers
