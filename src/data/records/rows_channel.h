// Channels and their stakes, user levels, free charges and limits.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/define.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

// The Define::CONTENT_LEVEL_LIMIT of this name, -1 for none.
int32_t contentLevelLimit(std::string_view name);

// What a player must own to enter a channel, brings in, and can win or lose there.
struct CHANNEL_GRADE_INFO {
  static constexpr data::Table table{96, "Channel_Grade_Info"};
  int32_t playtype = 0;
  int32_t maxuser = 0;
  int32_t grade = 0;
  int32_t win_exp = 0;
  int32_t lose_exp = 0;
  int32_t gambler_win_exp = 0;
  int32_t gambler_lose_exp = 0;
  int32_t multipleValue = 0;
  int64_t limitVeyMin = 0;
  int64_t limitVeyMax = 0;
  int64_t startVey = 0;
  int64_t gainVeyMax = 0;
  int64_t lossVeyMax = 0;
  std::array<int32_t, 2> bettingPrice{};
  int32_t veyShield = 0;
  int32_t veyRecovery = 0;
  int64_t veyRecoveryPerCash = 0;
  void fields(auto&& f) {
    FIELDS(playtype, maxuser, grade, win_exp, lose_exp, gambler_win_exp, gambler_lose_exp, multipleValue,
           limitVeyMin, limitVeyMax, startVey, gainVeyMax, lossVeyMax, bettingPrice, veyShield, veyRecovery,
           veyRecoveryPerCash);
  }
};

// Seconds of the day.
struct OPEN_PHASE_INFO {
  int32_t startSecond = 0;
  int32_t endSecond = 0;
  void fields(auto&& f) { FIELDS(startSecond, endSecond); }
};

struct CHANNEL_OPEN_INFO {
  static constexpr data::Table table{20, "Channel_Open_Info"};
  int32_t isUseUniverseChannel = 0;
  std::array<OPEN_PHASE_INFO, 2> universePhase;
  void fields(auto&& f) { FIELDS(isUseUniverseChannel, universePhase); }
};

// The stakes for players who own fromVey or more.
struct MATCHING_ROOMVEY {
  static constexpr data::Table table{68, "matching_roomvey"};
  int64_t fromVey = 0;
  int64_t startVey = 0;
  int32_t multiplyValue = 0;
  int64_t gainVeyMax = 0;
  int64_t lossVeyMax_Individual_2 = 0;
  int64_t lossVeyMax_Individual_3 = 0;
  int64_t lossVeyMax_Team_4 = 0;
  int32_t commission_Individual = 0;
  int32_t commission_Team = 0;
  int64_t loanMoney = 0;
  void fields(auto&& f) {
    FIELDS(fromVey, startVey, multiplyValue, gainVeyMax, lossVeyMax_Individual_2, lossVeyMax_Individual_3,
           lossVeyMax_Team_4, commission_Individual, commission_Team, loanMoney);
  }
};

struct ChannelTicketDisplayInfo {
  static constexpr data::Table table{4, "Client/channel_ticket_display"};
  int32_t product_id = -1;
  void fields(auto&& f) { FIELDS(product_id); }
};

struct USER_LEVEL_INFO {
  static constexpr data::Table table{248, "UserLevel"};
  int64_t limitExp = 0;
  std::array<REWARD_ITEM_INFO, 3> rewardInfo;
  void fields(auto&& f) { FIELDS(limitExp, rewardInfo); }
};

// A consolation after several matches lost in a row.
struct CONTINUOUS_LOSE_REWARD {
  static constexpr data::Table table{244, "continuouslose"};
  int32_t rewardLoseCount = 0;
  std::array<REWARD_ITEM_INFO, 3> rewardInfo;
  void fields(auto&& f) { FIELDS(rewardLoseCount, rewardInfo); }
};

// The level from which a content is open.
struct ContentLevelLimitInfo {
  static constexpr data::Table table{76, "content_level_limit"};
  // A Define::CONTENT_LEVEL_LIMIT, -1 for an unknown name.
  data::Converted<data::Text<32>, contentLevelLimit> type;
  int32_t active = 0;
  int32_t limitLevel = 0;
  data::Text<32> stringIndex;
  data::OneIsTrue tutorial;
  void fields(auto&& f) { FIELDS(type, active, limitLevel, stringIndex, tutorial); }
};

struct FREE_CHARGE_INFO {
  static constexpr data::Table table{32, "freecharge"};
  int64_t limitChargeTime = 0;
  int32_t limitItemType = 0;
  int64_t limitItemValue = 0;
  int32_t chargeItemType = 0;
  int64_t chargeItemValue = 0;
  void fields(auto&& f) {
    FIELDS(limitChargeTime, limitItemType, limitItemValue, chargeItemType, chargeItemValue);
  }
};

struct BEGINNER_CHARGE_INFO {
  static constexpr data::Table table{48, "beginnercharge"};
  int32_t resetHour = 0;
  int32_t limitLevel = 0;
  int32_t chargeCount = 0;
  int32_t limitItemType = 0;
  int64_t limitItemValue = 0;
  int32_t chargeItemType = 0;
  int64_t chargeItemValue = 0;
  int32_t chargeItemType_bonus = 0;
  int64_t chargeItemValue_bonus = 0;
  void fields(auto&& f) {
    FIELDS(resetHour, limitLevel, chargeCount, limitItemType, limitItemValue, chargeItemType, chargeItemValue,
           chargeItemType_bonus, chargeItemValue_bonus);
  }
};

struct VEYSHIELD_INFO {
  static constexpr data::Table table{4, "veyshield"};
  int32_t limitChargeTimeHour = 0;
  void fields(auto&& f) { FIELDS(limitChargeTimeHour); }
};

struct BUY_TICKET_INFO {
  static constexpr data::Table table{20, "buy_ticket_info"};
  int32_t itemType = 0;
  int64_t buy_limit_time = 0;
  int32_t gachaMallIndex = 0;
  int32_t gachaMall_ProductID = 0;
  void fields(auto&& f) { FIELDS(itemType, buy_limit_time, gachaMallIndex, gachaMall_ProductID); }
};

struct APP_REVIEW_REWARD_INFO {
  static constexpr data::Table table{80, "appreview"};
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(rewardItemInfo); }
};

// What an amount of Vey is called.
struct VEY_GRADE_DISPLAY_INFO {
  static constexpr data::Table table{48, "Client/vey_grade_display_info"};
  int64_t min = 0;
  int64_t max = 0;
  data::Text<32> dispIndex;
  void fields(auto&& f) { FIELDS(min, max, dispIndex); }
};

// A grade of the connection, up to max_ms.
struct PingLatencyInfo {
  static constexpr data::Table table{8, "Client/PingLatency"};
  int32_t index = 0;
  int32_t max_ms = 0;
  void fields(auto&& f) { FIELDS(index, max_ms); }
};

struct UrgentLockInfo {
  static constexpr data::Table table{140, "Client/urgent_lock_info"};
  int32_t type = 0;
  data::Text<128> path;
  int32_t customX = 0;
  int32_t customY = 0;
  void fields(auto&& f) { FIELDS(type, path, customX, customY); }
};

struct FREE_CHARGE_LEVEL_INFO {
  static constexpr data::Table table{44, "freecharge_level"};
  int32_t level = 0;
  int32_t limit_itemType = 0;
  int64_t limit_itemValue = 0;
  int32_t charge_itemType = 0;
  int64_t charge_itemValue = 0;
  int64_t rizoduv_Mininum = 0;
  int64_t flagship_Mininum = 0;
  void fields(auto&& f) {
    FIELDS(level, limit_itemType, limit_itemValue, charge_itemType, charge_itemValue, rizoduv_Mininum,
           flagship_Mininum);
  }
};
