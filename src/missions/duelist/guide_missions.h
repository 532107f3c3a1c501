// The guide's missions: which of them can be claimed, and which one leads the player on.
#pragma once

#include "data/records/define.h"
#include "data/records/rows_duelist.h"
#include "missions/board/mission_manager.h"

struct MISSION_GUIDE_EXTRA_REWARD;

namespace util {

using GuideMissions = std::vector<const DUELIST_GUIDE_MISSION_INFO*>;

// The duelist guide's categories, in the order of its popup's tabs.
inline constexpr std::array<int32_t, 4> guideCategories{
    Define::MISSION_CATEGORY::MC_DUELIST_GUIDE_CHAR, Define::MISSION_CATEGORY::MC_DUELIST_GUIDE_DICE,
    Define::MISSION_CATEGORY::MC_DUELIST_GUIDE_GOODS, Define::MISSION_CATEGORY::MC_DUELIST_GUIDE_SKILLCARD};

const USER_MISSION_INFO* guideRecord(int64_t missionId);  // null before the first step
bool isClaimable(const DUELIST_GUIDE_MISSION_INFO& mission);
bool isClaimed(const DUELIST_GUIDE_MISSION_INFO& mission);
// Claimable, and the next in its category. A newcomer's categories follow one another as well.
bool isTakeable(const DUELIST_GUIDE_MISSION_INFO& mission);

GuideMissions GetReceiveRewardGuideMissionList();  // that can be taken now, by category
inline bool CanReceiveRewardGuideMission() { return !GetReceiveRewardGuideMissionList().empty(); }
const MISSION_GUIDE_EXTRA_REWARD* duePhaseReward();  // null for none
inline bool CanReceiveExtraRewardGuideMission() { return duePhaseReward() != nullptr; }

bool IsProgressingGuideMission();  // the player still has missions of the duelist guide
// Tells the server of goals that are met by what the player owns already.
void CheckGuideMission();

// --- the plain guide, whose missions may belong to a tutorial
MissionManager::Mission GetProgressingGuideMission();
bool CanGuideMissionTutorial(std::string_view fileName);

}  // namespace util
