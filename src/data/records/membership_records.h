// The membership and the duelist pass.
#pragma once

#include "data/records/codec.h"

// A declaration is enough for the pointer and the reference below; code that looks into the
// benefits needs the full type.
struct MEMBERSHIP_BENEFITS;

struct USER_MEMBERSHIP_INFO {
  int32_t groupID = 0;
  int32_t classType = 0;
  int64_t resetTime = 0;
  int64_t currentPoint = 0;
  // NextClassType compares these points, not currentPoint, with the prices.
  int32_t accumulatePoint = 0;
  int32_t stampValue = 0;
  int64_t stampResetTime = 0;
  int64_t delayResetTime = 0;
  void fields(auto&& f) {
    FIELDS(groupID, classType, resetTime, currentPoint, accumulatePoint, stampValue, stampResetTime,
           delayResetTime);
  }

  const std::vector<MEMBERSHIP_BENEFITS>& CurrentBenefitsList() const;
  const MEMBERSHIP_BENEFITS* GetBenefits(int32_t benefitsType) const;  // none without a membership
  int32_t NextClassType() const;  // the highest class whose price in dollars the points reach, or 0
};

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

struct DUELIST_TYPE {
  // Wrapped in a struct, the names need the prefix DUELIST_TYPE:: but still convert to int32_t
  // without a cast.
  enum Type : int32_t {
    FREE_DUELIST,
    SPECIAL,
    PREMIUM,
    PREMIUM_SPECIAL,
    // Counting resumes here, so the two names after it are 12 and 13, and 4 to 10 have no name.
    NEWBIE_SPECIAL = 11,
    NEWBIE_PREMIUM,
    NEWBIE_PREMIUM_SPECIAL
  };
};

struct DUELIST_SHOP_FREE_ID {
  enum Type : int32_t { DUELIST_SHOP_NORMAL, DUELIST_SHOP_NEWBIE = 10 };
};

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
  // Starts at -1 where the other members start at 0, so a record that was not filled yet differs
  // from one of group 0.
  int32_t groupID = -1;
  void fields(auto&& f) {
    FIELDS(id, playCnt, resetTime, level, point, limitTime, rewardLevelFree, rewardLevelSpecial,
           rewardLevelPrimium, totalCnt, groupID);
  }
};
