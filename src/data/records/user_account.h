// The account of a player: who it is, its wallet, bought privileges, timers and options.
#pragma once

#include "data/records/codec.h"

struct USER_INFO {
  int32_t gameDBNo = -1;
  int64_t accountSeq = -1;
  data::Name nickName;
  data::Text<513> snsPicURL;
  int32_t serverID = 0;
  int32_t IAPType = 0;
  int64_t logintime = 0;
  int64_t logouttime = 0;
  bool boast_reject_flag = false;
  bool spoint_reject_flag = false;
  bool picture_reject_flag = false;
  int32_t sex = 0;  // Define::SEX_TYPE
  int64_t exp = 0;
  int32_t mcc = 0;  // country
  int32_t rankhonorIndex = -1;
  int64_t guildSeq = -1;  // -1: no guild
  data::Name guildName;
  int32_t guildCoopGrade = 0;
  int32_t detail_info_type = 1;  // Define::DETAIL_INFO_TYPE
  bool friend_search_flag = true;
  int32_t tournament1stCount = 0;
  int32_t tournament2ndCount = 0;
  int32_t tournament4thCount = 0;
  int32_t tournament8thCount = 0;
  int64_t guildJoinTime = 0;
  void fields(auto&& f) {
    FIELDS(gameDBNo, accountSeq, nickName, snsPicURL, serverID, IAPType, logintime, logouttime,
           boast_reject_flag, spoint_reject_flag, picture_reject_flag, sex, exp, mcc, rankhonorIndex,
           guildSeq, guildName, guildCoopGrade, detail_info_type, friend_search_flag, tournament1stCount,
           tournament2ndCount, tournament4thCount, tournament8thCount, guildJoinTime);
  }
};

// What the client tells about its device at login.
struct DEVICE_ENVIRONMENT {
  data::Text<4> mcc;  // country
  int32_t platform = 0;
  data::Text<32> build_version;
  int32_t marketID = 0;
  data::Text<128> tesslyTrackerID;
  data::Text<128> tesslyTrackerADID;
  data::Text<32> deviceModel;
  int32_t os = 0;
  data::Text<32> os_version;
  int32_t deviceName = 0;
  data::Text<64> ip;
  data::Text<256> udid;
  double accumLatency = 0;  // sum over pingCount pings
  double pingCount = 0;
  int32_t langType = 0;
  void fields(auto&& f) {
    FIELDS(mcc, platform, build_version, marketID, tesslyTrackerID, tesslyTrackerADID, deviceModel, os,
           os_version, deviceName, ip, udid, accumLatency, pingCount, langType);
  }
};

struct WALLET_INFO {
  int64_t cash_value = 0;
  int64_t cash_p_value = 0;  // paid cash
  int64_t gold_value = 0;
  int64_t vey_value = 0;
  int64_t dust_value = 0;
  int64_t social_value = 0;
  int64_t mileage_value = 0;
  int64_t mystic_powder_value = 0;
  int64_t topaz_vlaue = 0;
  int64_t skillmix_mileage_value = 0;
  int64_t event_cash = 0;
  void fields(auto&& f) {
    FIELDS(cash_value, cash_p_value, gold_value, vey_value, dust_value, social_value, mileage_value,
           mystic_powder_value, topaz_vlaue, skillmix_mileage_value, event_cash);
  }
};

struct USER_PRIVILEGE_INFO {
  int32_t dropreward_repeat_value = 0;
  int32_t dropreward_accrue_value = 0;
  int64_t daypass_limitTime = 0;
  int64_t daypass_receivetime = 0;
  int32_t daypass_iteminfoID = 0;
  int64_t vip_exp = 0;
  bool firstBuyIAP = false;
  bool secondBuyIAP = false;
  bool freeInstanceItemIAP = false;
  int64_t startPackageLimitTime = 0;
  std::array<int32_t, 48> tutorial{};
  bool app_review = false;
  std::array<int32_t, 30> chatevent{};
  int64_t blackpearl_value = 0;
  int64_t vip_privilege_limittime = 0;
  std::array<int32_t, 3> vip_privilege{};  // by Define::VIP_PRIVILEGE_TYPE
  int32_t purchase_mission = 0;
  int64_t subscribe_limitTime = 0;
  int64_t subscribe_receivetime = 0;
  int32_t subscribe_iteminfoID = 0;
  int32_t purchase_mission_group = 0;
  int64_t skillcard_daypass_limitTime = 0;
  int64_t skillcard_daypass_receivetime = 0;
  int32_t skillcard_daypass_iteminfoID = 0;
  int32_t levelup_package = 0;
  int64_t subscribe_skillEquipID = 0;
  void fields(auto&& f) {
    FIELDS(dropreward_repeat_value, dropreward_accrue_value, daypass_limitTime, daypass_receivetime,
           daypass_iteminfoID, vip_exp, firstBuyIAP, secondBuyIAP, freeInstanceItemIAP, startPackageLimitTime,
           tutorial, app_review, chatevent, blackpearl_value, vip_privilege_limittime, vip_privilege,
           purchase_mission, subscribe_limitTime, subscribe_receivetime, subscribe_iteminfoID,
           purchase_mission_group, skillcard_daypass_limitTime, skillcard_daypass_receivetime,
           skillcard_daypass_iteminfoID, levelup_package, subscribe_skillEquipID);
  }
};

// Which of a month's limited packages the player has bought: one for each of three price tiers, 0 for none.
struct USER_INAPP_INFO {
  int32_t limited_package_year = 0;
  int32_t limited_package_month = 0;
  int32_t limited_package_low_product_id = 0;
  int32_t limited_package_mid_product_id = 0;
  int32_t limited_package_high_product_id = 0;
  void fields(auto&& f) {
    FIELDS(limited_package_year, limited_package_month, limited_package_low_product_id,
           limited_package_mid_product_id, limited_package_high_product_id);
  }
};

// When each free item can be charged again, and how often some were charged.
struct USER_CHARGE_INFO {
  int64_t limitchargetime_free = 0;
  int64_t limitchargetime_shield = 0;
  int64_t limitchargetime_daily = 0;
  int32_t usecount_shield = 0;
  int64_t limitchargetime_gift = 0;
  int32_t usecount_gift = 0;
  int64_t limitchargetime_beginner = 0;
  int32_t usecount_beginner = 0;
  int64_t limitchargetime_sns_skill = 0;
  int64_t limitchargetime_sns_result = 0;
  int64_t limitchargetime_sns_rank = 0;
  int64_t limitchargetime_emergency = 0;
  int32_t usecount_emergency = 0;
  int64_t limitchargetime_recovery = 0;
  int32_t usecount_recovery = 0;
  int64_t limitchargetime_sns_character = 0;
  int64_t limitchargetime_sns_goods = 0;
  void fields(auto&& f) {
    FIELDS(limitchargetime_free, limitchargetime_shield, limitchargetime_daily, usecount_shield,
           limitchargetime_gift, usecount_gift, limitchargetime_beginner, usecount_beginner,
           limitchargetime_sns_skill, limitchargetime_sns_result, limitchargetime_sns_rank,
           limitchargetime_emergency, usecount_emergency, limitchargetime_recovery, usecount_recovery,
           limitchargetime_sns_character, limitchargetime_sns_goods);
  }
};

struct USER_INVENTORY_COUNT {
  int32_t max_character = 0;
  int32_t max_skillcard = 0;
  int32_t max_goods = 0;
  void fields(auto&& f) { FIELDS(max_character, max_skillcard, max_goods); }
};

// Tickets bought in a row, and until when the row can go on.
struct USER_BUY_TICKET_INFO {
  bool buyfirstTicket_char = false;
  int32_t continueBuyCharCount = 0;
  int64_t buylimittime_char = 0;
  int32_t continueBuySkillCount = 0;
  int64_t buylimittime_skill = 0;
  void fields(auto&& f) {
    FIELDS(buyfirstTicket_char, continueBuyCharCount, buylimittime_char, continueBuySkillCount,
           buylimittime_skill);
  }
};

struct USER_RECOMMEND_INFO {
  int64_t account_Seq = 0;
  int64_t exp = 0;
  void fields(auto&& f) { FIELDS(account_Seq, exp); }
};

struct USER_AUTOPLAY_OPTION {
  bool autoBuyout = false;
  bool autoBetting = false;
  bool autoLoan = false;
  bool autoSkill = false;
  bool autoPrison = false;
  void fields(auto&& f) { FIELDS(autoBuyout, autoBetting, autoLoan, autoSkill, autoPrison); }
};

struct USER_BILLING_PROMOTION {
  int64_t seq = 0;
  int32_t price = 0;
  int64_t createTime = 0;
  void fields(auto&& f) { FIELDS(seq, price, createTime); }
};

struct USER_TODAYMAP_INFO {
  int32_t playcount = 0;
  int64_t beginTime = 0;
  void fields(auto&& f) { FIELDS(playcount, beginTime); }
};
