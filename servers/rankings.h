// The ladders: when their rounds are, and how a player stands.
#pragma once

#include <cstdint>

namespace servers {

class Player;

// After its points are booked: the grade, a place in the odd ranking, and a claim to the round's reward.
void countRankedMatch(Player& player);

}  // namespace servers
