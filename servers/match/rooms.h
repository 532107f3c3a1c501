// Where people wait for a match: a host with invited guests, and those who search for the same kind.
#pragma once

#include <cstdint>

namespace servers {

class Player;

constexpr double searchTime = 3;  // seconds in which others may come; then the computer takes the empty seats

// With the guests of the player's room, if there is one. A map of 0 or less leaves the choice.
void searchMatch(Player& player, int32_t playType, int32_t mapID);

}  // namespace servers
