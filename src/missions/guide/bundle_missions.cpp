// The missions that entries of the guide stand for.
#include "engine/log.h"
#include "missions/guide/entries.h"

namespace guide {

bool IsBundleMission(const USER_GUIDE_POPUP&) {
  engine::notBuilt("MissionManager.GetMission, ContainUserMissionInfo");
  return false;
}
bool HasBunddleMission(const USER_GUIDE_POPUP&) { return false; }
bool isItemMissionOpen(const USER_GUIDE_POPUP&) { return false; }
int64_t itemMissionEnd(const USER_GUIDE_POPUP&) { return 0; }

}  // namespace guide
