// The arguments of the two popups in which a reward can be had plainly, or a larger one for an advert.
#pragma once

#include "missions/board/mission_manager.h"

struct AdvertMissionArg {  // MISSION_AD
  int32_t _advertisingType = 0;
};

struct ContentsRewardArg {  // MISSION_AD_CONTENTS
  MissionManager::Mission missionInfo;
};
