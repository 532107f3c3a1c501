// Where people wait for a match: a host with invited guests, and those who search for the same kind.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace servers {

class Player;

constexpr double searchTime = 3;  // seconds in which others may come; then the computer takes the empty seats

bool isSearching(Player& player, std::optional<int32_t> playType = {});  // for any match, or one of that type

// Searches a match for the player, and for the guests of their room if they have one. A map of 0 or less
// stands for the first one. A ranked match is played on one of the `liked` maps.
void searchMatch(Player& player, int32_t playType, int32_t mapID, std::vector<int32_t> liked = {});

}  // namespace servers
