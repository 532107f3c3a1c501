// The season's board: what players build into its cities, and the missions that bring what it takes.
#pragma once

#include <boost/json/object.hpp>

#include "data/records/season_schedules.h"
#include "servers/player.h"

namespace servers {

// The present season; the next one follows at once. Its board is the plain one, on which ranked matches are played.
BLOCK_ENHANCE_SCHEDULE tuningSeason(Servers& servers);
// What the player has built into that block. None: nothing.
const USER_BLOCK_ENHANCE_INFO* builtInto(const USER_EQUIP_INFO& equip, int32_t blockId);
// In a match on another map than the season's, it does not count.
void leaveOutTuning(USER_EQUIP_INFO& equip, int32_t mapID);

// The missions of the season's first two weeks.
boost::json::object tuningMissions(Servers& servers);
void countTuningMission(Player& player, int32_t logType, int64_t amount);

}  // namespace servers
