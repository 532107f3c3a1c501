// The season's board: what players build into its cities, and the missions that bring what it takes.
#pragma once

#include <boost/json/object.hpp>

#include "data/records/season_schedules.h"
#include "servers/player.h"

namespace servers {

// The plain board, on which ranked matches are played, for as long as the servers run.
BLOCK_ENHANCE_SCHEDULE tuningSeason(const Servers& servers);
// A match on another map is played without.
const USER_BLOCK_ENHANCE_INFO* builtInto(const USER_EQUIP_INFO& equip, int32_t blockId);  // none: nothing
void leaveOutTuning(USER_EQUIP_INFO& equip, int32_t mapID);

// Six weeks of missions, which began nine days ago.
boost::json::object tuningMissions(int64_t now);
void countTuningMission(Player& player, int32_t logType, int64_t amount);

}  // namespace servers
