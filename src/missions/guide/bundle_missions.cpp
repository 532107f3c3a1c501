// The missions that entries of the guide stand for.
#include "data/records/define.h"
#include "data/records/stamp_types.h"
#include "missions/board/mission_manager.h"
#include "missions/guide/entries.h"

namespace guide {
namespace {

// The functions below begin with this lookup and answer false or 0 when it finds nothing.
MissionManager::Mission missionOf(const USER_GUIDE_POPUP& entry) {
  return missionManager().GetMission({entry.missionType, entry.missionSeq});
}

// Whom a mission must be meant for; none: anybody.
std::optional<int32_t> triggerFor(int32_t userType) {
  using enum Define::USER_STAMP_TYPE::Type;
  using Trigger = Define::BUNDLE_MISSION_TRIGGER_TYPE;
  // Newcomers are sorted out before the switch, which has no case for them: in its default they
  // would get no trigger and match a mission meant for anybody.
  if (stampType::isNewcomer(userType)) return Trigger::BMT_NEWBIE_USER;
  switch (userType) {
    case ALL:
      return Trigger::BMT_ALL_USER;
    case COMEBACK_ALL:
      return Trigger::BMT_RETURN_USER;
    case COMEBACK_NONE_CASHER:
      return Trigger::BMT_RETURN_NOT_PAY_USER;
    case COMEBACK_CASHER:
      return Trigger::BMT_RETURN_PAY_USER;
    default:
      return {};
  }
}

}  // namespace

// The mission's trigger must suit the entry's user type, and the user must have a record of each
// part; one missing record is enough for false. Empty missions are turned away first, since all_of
// is true for no parts.
bool IsBundleMission(const USER_GUIDE_POPUP& entry) {
  const auto mission = missionOf(entry);
  if (!mission || mission->missions.empty()) return false;
  const auto trigger = triggerFor(entry.userType);
  return (!trigger || mission->trigger_type == *trigger) &&
         std::ranges::all_of(mission->missions,
                             [](const auto& part) { return missionManager().userInfo(*part) != nullptr; });
}

// One thing to collect is enough, be it the last reward or that of a single part.
bool HasBundleMission(const USER_GUIDE_POPUP& entry) {
  const MissionManager& manager = missionManager();
  const auto mission = missionOf(entry);
  if (!mission || mission->missions.empty()) return false;
  return manager.isLastRewardWaiting(*mission) ||
         std::ranges::any_of(mission->missions, [&](const auto& part) { return manager.CanReceive(*part); });
}

// The part whose mission_seq equals itemMissionTriggerSeq opens it by being completed. Without
// such a part it stays closed.
bool isItemMissionOpen(const USER_GUIDE_POPUP& entry) {
  const auto mission = missionOf(entry);
  if (!mission) return false;
  const auto trigger = std::ranges::find_if(mission->missions, [&](const auto& part) {
    return part->mission_seq == mission->itemMissionTriggerSeq;
  });
  return trigger != mission->missions.end() && missionManager().IsCompleted(**trigger);
}

// Until it is opened, the mission ends itemMissionViewTime after the entry's start, and from then
// on with the entry. With a start of 1000, a view time of 500 and an end of 9000, that is 1500,
// then 9000.
int64_t itemMissionEnd(const USER_GUIDE_POPUP& entry) {
  const auto mission = missionOf(entry);
  if (!mission) return 0;
  return isItemMissionOpen(entry) ? entry.endDate : entry.startDate + mission->itemMissionViewTime;
}

}  // namespace guide
