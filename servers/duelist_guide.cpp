#include "servers/duelist_guide.h"

#include "data/records/rows_duelist.h"
#include "data/tables/data_manager.h"

namespace servers {

GuideKey guideOf(const Player& player) {
  if (player.kind == AccountKind::newPlayer) return {1, 101};
  if (player.kind == AccountKind::hoarder) return {0, 1};
  return {};
}

std::vector<MissionInfo> guideMissions(const Player& player) {
  const GuideKey key = guideOf(player);
  std::vector<MissionInfo> missions;
  for (const DUELIST_GUIDE_MISSION_INFO* row : tables().GetDuelistGuideMissions(key.userType, key.group)) {
    MissionInfo& mission = missions.emplace_back();
    mission.mission_type = Define::USER_MISSION_TYPE::MT_GUIDE;
    mission.mission_category = row->key.category;
    mission.mission_seq = row->missionId;
    mission.complete.key = row->missionType;
    mission.complete.value = row->arg1;
    mission.reward = row->rewardInfo;
  }
  return missions;
}

}  // namespace servers
