// Rewarded adverts.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

// Settings of the adverts before ADS_INFO, each for Android (aos) and iOS. No table fills them any more.
struct ADVERTISING_INFO {
  int32_t aosFreeVeyADSetting = 0;
  int32_t iosFreeVeyADSetting = 0;
  int32_t freeVey_AD_Count = 0;
  int32_t aosFreeCharADSetting = 0;
  int32_t iosFreeCharADSetting = 0;
  int32_t freeChar_Setting = 0;
  int32_t freeChar_itemInfoID = 0;
  int32_t aosFreeSkillADSetting = 0;
  int32_t iosFreeSkillADSetting = 0;
  int32_t freeSkill_Setting = 0;
  int32_t freeSkill_itemInfoID = 0;
  int32_t aosFreeGoodsADSetting = 0;
  int32_t iosFreeGoodsADSetting = 0;
  int32_t freeGoods_Setting = 0;
  int32_t freeGoods_itemInfoID = 0;
  int32_t aosFreeDailyADSetting = 0;
  int32_t iosFreeDailyADSetting = 0;
  int32_t freeDaily_Setting = 0;
  REWARD_ITEM_INFO freeDaily_RewardItem;
  int32_t iapAd_Setting = 0;
  REWARD_ITEM_INFO iapAd_RewardItem;
};

struct SPOT_ADS_PRESET {
  static constexpr data::Table table{52, "Ad_Spot_Preset"};
  int32_t _id = -1;
  int32_t _isNewbie = 0;
  int32_t _day = -1;
  std::array<int32_t, 10> _listMissioins{};
  void fields(auto&& f) { FIELDS(_id, _isNewbie, _day, _listMissioins); }
};

struct SPOT_ADS_MISSION {
  static constexpr data::Table table{140, "Ad_Spot_Mission"};
  int32_t _id = -1;
  int32_t _type = -1;
  int32_t _value = -1;
  ITEM_BASE _reqItemInfo{-1, -1, -1};
  std::array<ITEM_BASE, 3> _rewardItemInfo;
  data::Text<32> _mailNameIndex;
  data::Text<32> _mailMessageIndex;
  void fields(auto&& f) {
    FIELDS(_id, _type, _value, _reqItemInfo, _rewardItemInfo, _mailNameIndex, _mailMessageIndex);
  }
};

struct ADS_CONFIG_INFO {
  static constexpr data::Table table{900, "AdvertisingConfig"};
  int32_t showAds = 0;
  data::Text<128> aos_appId;
  data::Text<128> ios_appId;
  data::Text<128> not_appId;
  data::Text<128> aos_test_adUnitId;
  data::Text<128> ios_test_adUnitId;
  data::Text<128> aos_adUnitId_0;
  data::Text<128> ios_adUnitId_0;
  void fields(auto&& f) {
    FIELDS(showAds, aos_appId, ios_appId, not_appId, aos_test_adUnitId, ios_test_adUnitId, aos_adUnitId_0,
           ios_adUnitId_0);
  }
};

struct ADS_CHARGE_INFO {
  static constexpr data::Table table{4, "AdvertisingCharge"};
  int32_t resetTime = 0;
  void fields(auto&& f) { FIELDS(resetTime); }
};

// Times of 0 are open ends.
struct ADS_INFO {
  static constexpr data::Table table{340, "Advertising"};
  int32_t type = 0;
  int32_t value = 0;
  int32_t repeat_count = 0;
  int32_t repeat_coolTime = 0;
  int32_t reset_coolTime = 0;
  data::ClockDate<64> startTime;
  data::ClockDate<64> endTime;
  data::Text<32> str;
  REWARD_ITEM_INFO rewardAdsItemInfo;
  REWARD_ITEM_INFO rewardNoAdsItemInfo;
  bool IsOpen(int64_t now) const;
  void fields(auto&& f) {
    FIELDS(type, value, repeat_count, repeat_coolTime, reset_coolTime, startTime, endTime, str,
           rewardAdsItemInfo, rewardNoAdsItemInfo);
  }
};

// A device on which no adverts are shown.
struct ADS_BAN_INFO {
  static constexpr data::Table table{128, "AdvertisingBan"};
  data::Text<128> ban_deviceModel;
  void fields(auto&& f) { FIELDS(ban_deviceModel); }
};
