// What missions count. Any feature tells what a player has done:
//
//   countMission(player, Define::MISSION_LOG_TYPE::MLT_MIX_SKILL_CARD);
#pragma once

#include "data/records/mission_info.h"
#include "servers/player.h"

namespace servers {

void countMission(Player& player, int32_t logType, int64_t amount = 1);

void tellReachedLevels(Player& player);  // whose missions are done now
void tellLessons(Player& player);        // which are open now

void beginBoughtMissions(Player& player, int32_t group);  // what ITEM_TYPE_PURCHASE_MISSION gives
bool hasTakenReward(Player& player, const MissionPrimaryKey& key);
void giveBettingMission(Player& player, int32_t id);  // a row of the table "mission_betting"

}  // namespace servers
