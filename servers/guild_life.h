// A guild's dispatches: `guild.state<Dispatches>()`. A leader sends the guild to one of five places, and
// there its members work for the place's reward.
#pragma once

#include "data/records/guild_records.h"

namespace servers {

class Guild;

struct Dispatches {
  explicit Dispatches(Guild& guild);
  GUILD_DISPATCH_REWARD_INFO* slot(int32_t index);  // from 1
  GUILD_DISPATCH_INFO info;
  std::array<GUILD_DISPATCH_REWARD_INFO, 5> slots;
};

// `player.state<DispatchParts>()`: what a member has done for each place.
struct DispatchParts {
  std::array<GUILD_DISPATCH_USER_INFO, 5> all;
};

}  // namespace servers
