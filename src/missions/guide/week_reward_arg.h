// What the popup POPUP_WEEKLY_MISSION_AD_REWARD is opened with: a mission whose reward can be had plainly, or
// with more for those who watch an advert.
#pragma once

#include "missions/board/mission_manager.h"

struct ADS_INFO;

struct WeekRewardArg {
  MissionManager::Mission missionInfo;
  const ADS_INFO* adsInfo = nullptr;
  bool CanReward = false;  // it can be claimed; false: only if the player's progress says so
};
