#pragma once

#include "data/records/mission_info.h"
#include "servers/player.h"

namespace servers {

// Which missions of the table "duelist_guide" an account follows: newcomers have chapters of their own, the
// hoarder has the common ones, all others are done with it.
struct GuideKey {
  int32_t userType = -1, group = -1;
};
GuideKey guideOf(const Player& player);
std::vector<MissionInfo> guideMissions(const Player& player);

}  // namespace servers
