// The membership and the duelist pass.
#pragma once

#include "data/records/codec.h"

// The membership group of the season, the account's class, the season reset, the current points, the points
// accumulated toward classes (compared with the classes' prices), the membership stamp count with its reset,
// and the delayed reset.
struct USER_MEMBERSHIP_INFO {
  int32_t groupID = 0;
  int32_t classType = 0;
  int64_t resetTime = 0;
  int64_t currentPoint = 0;
  int32_t accumulatePoint = 0;
  int32_t stampValue = 0;
  int64_t stampResetTime = 0;
  int64_t delayResetTime = 0;
  void fields(auto&& f) {
    FIELDS(groupID, classType, resetTime, currentPoint, accumulatePoint, stampValue, stampResetTime,
           delayResetTime);
  }
};

// The running membership group with its start and preview times, and the next one.
struct USER_MEMBERSHIP_SCHEDULE {
  int32_t currentGroupID = 0;
  int64_t currentStartTime = 0;
  int64_t currentPreviewTime = 0;
  int32_t nextGroupID = 0;
  int64_t nextStartTime = 0;
  int64_t nextPreviewTime = 0;
  void fields(auto&& f) {
    FIELDS(currentGroupID, currentStartTime, currentPreviewTime, nextGroupID, nextStartTime, nextPreviewTime);
  }
};

// The duelist pass: its id, the play count, the reset time, level and points, the pass's end, the highest
// level whose free, special and premium reward was taken, the total count and the pass group.
struct USER_DUELIST_INFO {
  int32_t id = 0;
  int32_t playCnt = 0;
  int64_t resetTime = 0;
  int32_t level = 0;
  int32_t point = 0;
  int64_t limitTime = 0;
  int32_t rewardLevelFree = 0;
  int32_t rewardLevelSpecial = 0;
  int32_t rewardLevelPrimium = 0;
  int32_t totalCnt = 0;
  int32_t groupID = -1;
  void fields(auto&& f) {
    FIELDS(id, playCnt, resetTime, level, point, limitTime, rewardLevelFree, rewardLevelSpecial,
           rewardLevelPrimium, totalCnt, groupID);
  }
};
