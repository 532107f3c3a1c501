// Attendance stamps, tutorials, small events around logging in, the gift point mall, the gambler's levels, and the
// rewards for won matches and for waiting.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

// The VIP reward comes on top, from vipGrade on.
struct WEEK_STAMP_INFO {
  static constexpr data::Table table{204, "week_stamp_newbie", "week_stamp_comeback", "week_stamp_normal"};
  int32_t count = 0;
  data::ClockDate<32> startTime;
  REWARD_ITEM_INFO rewardItemInfo;
  int32_t vipGrade = 0;
  REWARD_ITEM_INFO rewardItemInfo_vip;
  int32_t violet_line = 0;
  void fields(auto&& f) {
    FIELDS(count, startTime, rewardItemInfo, vipGrade, rewardItemInfo_vip, violet_line);
  }
};

struct ATTEND_BONUS_INFO {
  static constexpr data::Table table{120, "attend_bonus_newbie", "attend_bonus_comeback",
                                     "attend_bonus_normal"};
  int32_t id = 0;
  data::ClockDate<32> startTime;
  int32_t countDay = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(id, startTime, countDay, rewardItemInfo); }
};

struct STAMP_ALIGN {
  static constexpr data::Table table{68, "monthstamp_align"};
  data::Text<32> limitStartTime;
  data::Text<32> limitEndTime;
  int32_t limitDayOfWeek = 0;
  void fields(auto&& f) { FIELDS(limitStartTime, limitEndTime, limitDayOfWeek); }
};

struct COMEBACK_STAMP_USER_INFO {
  static constexpr data::Table table{44, "comebackuser"};
  data::ClockDate<32> measureTime;
  int32_t comebackStampLimitDay = 0;
  int32_t comebackStampIndex = 0;
  int32_t comebackCashVipLimit = 0;
  void fields(auto&& f) {
    FIELDS(measureTime, comebackStampLimitDay, comebackStampIndex, comebackCashVipLimit);
  }
};

struct NORMAL_STAMP_USER_INFO {
  static constexpr data::Table table{8, "normaluser"};
  int32_t normalTimeStampLimitDay = 0;
  int32_t normalTimeStampIndex = 0;
  void fields(auto&& f) { FIELDS(normalTimeStampLimitDay, normalTimeStampIndex); }
};

// configFileName names the file with its steps.
struct TUTORIAL_INFO {
  static constexpr data::Table table{160, "tutorial"};
  int32_t tutorialIndex = 0;
  int32_t episode = 0;
  int32_t mission = 0;
  int32_t tutorialType = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  data::Text<64> configFileName;
  void fields(auto&& f) {
    FIELDS(tutorialIndex, episode, mission, tutorialType, rewardItemInfo, configFileName);
  }
};

struct SNS_REWARD_INFO {
  static constexpr data::Table table{88, "snsreward"};
  int64_t limitChargeTime = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(limitChargeTime, rewardItemInfo); }
};

struct CHAT_EVENT_INFO {
  static constexpr data::Table table{248, "chatevent"};
  int32_t chateventIndex = 0;
  int32_t enable = 0;
  data::Text<32> stringIndex;
  REWARD_ITEM_INFO rewardItemInfo;
  data::Date<64> startTime;
  data::Date<64> startEnd;
  void fields(auto&& f) { FIELDS(chateventIndex, enable, stringIndex, rewardItemInfo, startTime, startEnd); }
};

struct SYSTYPE_INFO {
  int32_t sysType = 0;
  int32_t sysValue = 0;
  void fields(auto&& f) { FIELDS(sysType, sysValue); }
};

struct GAMBLER_INFO {
  static constexpr data::Table table{112, "gambler_info"};
  int64_t limitExp = 0;
  std::array<SYSTYPE_INFO, 3> sysDataInfo;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(limitExp, sysDataInfo, rewardItemInfo); }
};

struct GIFT_POINT_MALL_INFO {
  static constexpr data::Table table{16, "GiftPointMallinfo"};
  int64_t sellValue = 1500;
  int32_t limitBuyCount = 100;
  int32_t resetHourTime = 0;
  void fields(auto&& f) { FIELDS(sellValue, limitBuyCount, resetHourTime); }
};

struct GIFT_POINT_MALL_VIP_INFO {
  static constexpr data::Table table{72, "GiftPointMallVipInfo"};
  int32_t vipLevel = 1;
  int32_t slotNum = 0;
  data::Text<64> rewardBoxImage;
  void fields(auto&& f) { FIELDS(vipLevel, slotNum, rewardBoxImage); }
};

struct GIFT_POINT_REWARD_INFO {
  static constexpr data::Table table{228, "GiftPointMall_{0}"};
  int32_t productID = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  data::Text<64> displayResource;
  int32_t probability = 0;
  int32_t dpItemProb_1 = 0;
  int32_t dpItemProb_2 = 0;
  int32_t showBestItem = 0;
  void fields(auto&& f) {
    FIELDS(productID, rewardItemInfo, nameIndex, descIndex, displayResource, probability, dpItemProb_1,
           dpItemProb_2, showBestItem);
  }
};

struct CUSTOM_EVENT {
  static constexpr data::Table table{236, "customevent"};
  int32_t index = 0;
  int32_t active = 0;
  data::Text<64> startTime;
  data::Text<64> endTime;
  data::Text<64> popupTime;
  int32_t mapID = 0;
  data::Text<32> mapStr;
  void fields(auto&& f) { FIELDS(index, active, startTime, endTime, popupTime, mapID, mapStr); }
};

// The reward for `winCount` wins.
struct CUSTOM_EVENT_REWARD {
  static constexpr data::Table table{280, "customevent_reward_1"};
  int32_t winCount = 0;
  int32_t rewardType = 0;
  data::Text<32> nameStr;
  std::array<REWARD_ITEM_INFO, 3> rewardItem;
  void fields(auto&& f) { FIELDS(winCount, rewardType, nameStr, rewardItem); }
};

struct END_TIME_INFO {
  static constexpr data::Table table{36, "Endtime"};
  int32_t endTimeType = 0;
  data::ClockDate<32> endTime;
  void fields(auto&& f) { FIELDS(endTimeType, endTime); }
};

// A notice that appears `pushSecond` seconds after the mission group has started.
struct NEWBIE_LOCAL_PUSH {
  static constexpr data::Table table{144, "Client/NewbieMissions_local_push"};
  int64_t id = 0;
  int32_t missionGroup = 0;
  int32_t pushSecond = 0;
  data::Text<64> pushTitle;
  data::Text<64> pushDesc;
  void fields(auto&& f) { FIELDS(id, missionGroup, pushSecond, pushTitle, pushDesc); }
};

struct CONNECT_REWARD_INFO {
  static constexpr data::Table table{120, "connect_reward_newbie", "connect_reward_comeback",
                                     "connect_reward_normal"};
  int32_t id = 0;
  data::ClockDate<32> startTime;
  int32_t count_Second = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(id, startTime, count_Second, rewardItemInfo); }
};

// The reward for waiting for a match.
struct NEWBIE_MATCH_WAITING_REWARD {
  static constexpr data::Table table{96, "matching_wait_newbie"};
  int32_t gaugePerSecond = 0;  // despite its name: the seconds that one point takes
  int32_t maxGauge = 0;
  int64_t rewardCoolTime = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) { FIELDS(gaugePerSecond, maxGauge, rewardCoolTime, rewardItem); }
};

struct NEWBIEUSER_INFO {
  static constexpr data::Table table{8, "newbeuser"};
  int32_t newbeStampLimitDay = 0;
  int32_t newbeStampIndex = 0;
  void fields(auto&& f) { FIELDS(newbeStampLimitDay, newbeStampIndex); }
};
