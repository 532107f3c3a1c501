// A guild's dispatches: `guild.state<Dispatches>()`. A leader sends the guild to one of five places, and
// there its members work for the place's reward.
#pragma once

#include <string>
#include <vector>

#include "data/records/guild_records.h"

struct GUILD_SHOP_BUFF_INDEX;

namespace servers {

class Guild;
class Player;

struct Dispatches {
  explicit Dispatches(Guild& guild);
  GUILD_DISPATCH_REWARD_INFO* slot(int32_t index);  // from 1
  GUILD_DISPATCH_INFO info;
  std::array<GUILD_DISPATCH_REWARD_INFO, 5> slots;
  std::string filledWeek;  // the last that has brought something to the treasure
};

// `player.state<DispatchParts>()`: what a member has done for each place.
struct DispatchParts {
  std::array<GUILD_DISPATCH_USER_INFO, 5> all;
};

// Items of the guild's shop for a match. Each slot has the id of one to buy, or the serial number of a held one.
struct GuildItems {
  std::array<int32_t, 5> toBuy{};
  std::array<int64_t, 5> held{};
};
// Uses each of them once, and answers what they do.
std::vector<const GUILD_SHOP_BUFF_INDEX*> useGuildItems(Player& player, const GuildItems& chosen);

}  // namespace servers
