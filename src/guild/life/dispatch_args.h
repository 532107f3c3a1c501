#pragma once

#include <cstdint>

// Where GUILD_POPUP_DISPATCH_SET_TIME sends the guild.
struct DispatchTimeArg {
  int32_t _selectRewardId = 0, _dispatchId = 0;  // the slot's index, and the id of the reward that it offers
};

// What GUILD_DISPATCH_OKCANCEL asks about.
struct DispatchChangeArg {
  int32_t _selectIndex = 0, _price = 0;
};
