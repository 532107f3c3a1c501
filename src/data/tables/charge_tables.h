// Free charges, hot time, the event of won matches, the experience that a match brings, and rewards that are given once
// or as a consolation.
#pragma once

#include "data/tables/table.h"

struct APP_REVIEW_REWARD_INFO;
struct BEGINNER_CHARGE_INFO;
struct CONTINUOUS_LOSE_REWARD;
struct CUSTOM_EVENT;
struct CUSTOM_EVENT_REWARD;
struct FREE_CHARGE_INFO;
struct FREE_CHARGE_LEVEL_INFO;
struct HOTTIME_SETTING;
struct LEVELUP_PACKAGE_INFO;
struct NEWBIE_MATCH_WAITING_REWARD;
struct SNS_REWARD_INFO;

class ChargeTables {
 public:
  // Whether all hot times are within their dates. HOTTIME_SETTING::IsInTime tells the hours of the day.
  bool IsActiveHotTime() const;
  const SNS_REWARD_INFO* GetSnsRewardInfo(int32_t type) const;  // an SNS_REWARD_TYPE
  const CONTINUOUS_LOSE_REWARD* GetContinuousLoseReward(int32_t loseCount) const;
  int32_t GetBattleReward(int32_t playType, bool win) const;  // experience; 0 for an unknown play type

  data::TableList<HOTTIME_SETTING> _hottime_Setting_list;
  data::TableRecord<CUSTOM_EVENT> _customEventInfo;
  data::TableList<CUSTOM_EVENT_REWARD> _lstCustomEventReward;
  data::TableList<SNS_REWARD_INFO> _snsRewardInfoList;  // by SNS_REWARD_TYPE
  data::TableRecord<APP_REVIEW_REWARD_INFO> _appReviewRewardInfo;
  data::TableRecord<BEGINNER_CHARGE_INFO> _beginnerChargeInfo;
  data::TableRecord<FREE_CHARGE_INFO> _freeChargeInfo;
  data::TableMap<FREE_CHARGE_LEVEL_INFO> _freeChargeLevelMap;
  data::TableRecord<CONTINUOUS_LOSE_REWARD> _continuousLoseReward;
  data::TableRecord<NEWBIE_MATCH_WAITING_REWARD> _newbieMatchWaitReward;
  data::TableList<LEVELUP_PACKAGE_INFO> LevelUpPackageList;

 protected:
  ChargeTables();
  ~ChargeTables();
};
