// What the popup MISSION_REWARD_ALERT is opened with: a mission has paid. Its OK runs the request's
// `okAction`.
#pragma once

#include "data/records/item_base.h"

struct MissionRewardAlertArg {
  REWARD_ITEM_INFO reward;
  bool _isGuideMission = false;        // without the line that tells of the mailbox
  int64_t extraSeq = -1;               // the mission whose phase has paid; the popup doesn't show it
  REWARD_ITEM_INFO advertReward = {};  // what an advert has brought on top
};
