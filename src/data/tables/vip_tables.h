// VIP grades and what they give; stakes, shields and names for amounts of Vey.
#pragma once

#include "data/tables/table.h"

struct MATCHING_ROOMVEY;
struct VEYSHIELD_INFO;
struct VEY_GRADE_DISPLAY_INFO;
struct VIP_INFO;
struct VipRewardsInfo;

class VipTables {
 public:
  int32_t GetVipInfoCount() const;
  const VIP_INFO* ExpToVipInfo(int64_t vipExp) const;      // the grade reached; none for a negative number
  const VipRewardsInfo* GetVipReward(int32_t type) const;  // a VIP_REWARD_TYPE
  // The most that a player who owns this much can win in a match.
  int64_t GetMatchingRoomVey(int64_t ownVey) const;

  data::TableList<VIP_INFO> _vipInfoList;           // the first is grade 1
  data::TableList<VipRewardsInfo> _vipRewardsList;  // in the order in which they are shown
  data::TableRecord<VEYSHIELD_INFO> _veyshieldInfo;
  data::TableList<MATCHING_ROOMVEY> _matchingVeyList;  // by rising fromVey
  data::TableList<VEY_GRADE_DISPLAY_INFO> _veyGradeDisplayInfoList;

 protected:
  VipTables();
  ~VipTables();
};
