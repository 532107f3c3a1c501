// Adverts that players watch for a reward, and when they may.
#pragma once

#include "data/records/user_advertising.h"
#include "data/tables/table.h"

struct ADS_BAN_INFO;
struct ADS_CHARGE_INFO;
struct ADS_CONFIG_INFO;
struct ADS_INFO;
struct SPOT_ADS_MISSION;
struct SPOT_ADS_PRESET;

class AdsTables {
 public:
  const ADS_INFO* GetAdsInfo(int32_t type) const;  // an ADVERTISING_TYPE
  bool IsOpenAdsByADVERTISING_TYPE(int32_t type) const;
  bool IsAdsMaxRepeatCount(int32_t type) const;  // the last advert of the series was watched
  bool IsAdsMaxValue(int32_t type) const;
  bool CanShowAds(const ADS_INFO* adsInfo, const USER_ADVERTISING_INFO* userAdvertisingInfo) const;
  // Adverts come in series. IsInRepeat: the player waits for the next advert of a series. IsInReset: no new
  // series has begun since the last advert; one of the old series may still be open.
  static bool IsInRepeat(const ADS_INFO* adsInfo, const USER_ADVERTISING_INFO* userAdvertisingInfo);
  static bool IsInReset(const USER_ADVERTISING_INFO* userAdvertisingInfo);
  int64_t GetAdsResetTime(int32_t type) const;  // when a new series begins
  bool IsFreeAdvertising() const;               // the player has a pass that spares them all adverts

  const SPOT_ADS_PRESET* GetSpotAdsPreset(int32_t id) const;
  std::vector<const SPOT_ADS_MISSION*> GetSpotAdsMissions(const SPOT_ADS_PRESET* preset) const;

  data::TableRecord<ADS_CONFIG_INFO> _adsConfigInfo;  // showAds is -1 while a store reviews the build
  data::TableRecord<ADS_CHARGE_INFO> _adsChargeInfo;
  data::TableList<ADS_INFO> _adsInfoList;
  data::TableList<ADS_BAN_INFO> _adsBanInfoList;
  data::TableMap<SPOT_ADS_PRESET> _dicSpotAdsPreset;
  data::TableList<SPOT_ADS_MISSION> _listSpotAdsMissions;

 protected:
  AdsTables();
  ~AdsTables();
};
