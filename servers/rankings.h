// The ladders: when their season ends, and how a player stands.
#pragma once

#include <cstdint>

namespace servers {

class Player;
class Servers;

int32_t ladderSeason(Servers& servers);
int64_t ladderSeasonEnd(Servers& servers);  // when the present one ends

// Gives the player so many points, or takes them when there are less than none, and the grade that they make.
// Steps that are reached for the first time bring their rewards by mail.
void changeLadderPoints(Player& player, int64_t change);

// To be called once the match's points are in the record. Updates the grade and the odd ranking, and lets the
// player claim the round's reward.
void countRankedMatch(Player& player, bool isWon);

// The highest toll of a ranked match that was won. It counts for the damage ladder on the season's map.
void countBlow(Player& player, int32_t mapID, int64_t vey);

struct LadderPlace {
  int32_t rank = 0, people = 0;
};
LadderPlace ladderPlaceOf(const Player& player);

}  // namespace servers
