// Where people wait for a match: a host with invited guests, and those who search for the same kind.
#pragma once

#include <cstdint>
#include <vector>

namespace servers {

class Player;

constexpr double searchTime = 3;  // seconds in which others may come; then the computer takes the empty seats

bool isSearching(Player& player);  // for a match that may still begin

// With the guests of the player's room, if there is one. A map of 0 or less leaves the choice. A ranked
// match is played on one of the `liked` maps.
void searchMatch(Player& player, int32_t playType, int32_t mapID, std::vector<int32_t> liked = {});

}  // namespace servers
