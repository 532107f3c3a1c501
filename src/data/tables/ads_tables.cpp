#include "data/tables/ads_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_ads.h"
#include "data/tables/player_facts.h"
#include "data/tables/table_reading.h"

AdsTables::AdsTables() : _dicSpotAdsPreset(data::by<&SPOT_ADS_PRESET::_id>) {
  _adsConfigInfo.afterReading([](std::vector<ADS_CONFIG_INFO>& rows) {
    if (PlayerFacts::get().isReview())
      for (auto& row : rows) row.showAds = -1;
  });
}

AdsTables::~AdsTables() = default;

const ADS_INFO* AdsTables::GetAdsInfo(int32_t type) const {
  return data::firstWhere(_adsInfoList, [&](const ADS_INFO& row) { return row.type == type; });
}

bool AdsTables::IsOpenAdsByADVERTISING_TYPE(int32_t type) const {
  const ADS_INFO* ads = GetAdsInfo(type);
  return ads && ads->IsOpen(now());
}

bool AdsTables::IsAdsMaxRepeatCount(int32_t type) const {
  const ADS_INFO* ads = GetAdsInfo(type);
  const auto* own = PlayerFacts::get().advertising(type);
  return ads && own && own->currentCount >= ads->repeat_count;
}

bool AdsTables::IsAdsMaxValue(int32_t type) const {
  const ADS_INFO* ads = GetAdsInfo(type);
  const auto* own = PlayerFacts::get().advertising(type);
  return ads && own && own->value >= ads->value;
}

namespace {

// Whether the player may watch another advert of the present series.
bool hasNextInRow(const ADS_INFO* ads, const USER_ADVERTISING_INFO& own) {
  return ads && ads->repeat_count > 0 && own.currentCount < ads->repeat_count;
}

}  // namespace

bool AdsTables::CanShowAds(const ADS_INFO* adsInfo, const USER_ADVERTISING_INFO* userAdvertisingInfo) const {
  if (!userAdvertisingInfo) return true;
  const int64_t now = ::now();
  if (hasNextInRow(adsInfo, *userAdvertisingInfo))
    return IsOpenAdsByADVERTISING_TYPE(adsInfo->type) &&
           (userAdvertisingInfo->repeatTime < 1 || userAdvertisingInfo->repeatTime < now);
  return userAdvertisingInfo->resetTime < now;
}

bool AdsTables::IsInRepeat(const ADS_INFO* adsInfo, const USER_ADVERTISING_INFO* userAdvertisingInfo) {
  return userAdvertisingInfo && hasNextInRow(adsInfo, *userAdvertisingInfo) &&
         userAdvertisingInfo->repeatTime > 0 && userAdvertisingInfo->repeatTime >= now();
}

bool AdsTables::IsInReset(const USER_ADVERTISING_INFO* userAdvertisingInfo) {
  return userAdvertisingInfo && userAdvertisingInfo->resetTime >= now();
}

int64_t AdsTables::GetAdsResetTime(int32_t type) const {
  if (const auto* own = PlayerFacts::get().advertising(type)) return own->resetTime;
  const ADS_INFO* ads = GetAdsInfo(type);
  return TimeManager::NowDayTime() + (ads ? ads->reset_coolTime : 0) * TimeManager::DAY_SEC;
}

bool AdsTables::IsFreeAdvertising() const {
  const auto* pass = PlayerFacts::get().advertising(ADVERTISING_TYPE::AD_FREE);
  return pass && pass->resetTime >= now();
}

const SPOT_ADS_PRESET* AdsTables::GetSpotAdsPreset(int32_t id) const { return _dicSpotAdsPreset.find(id); }

std::vector<const SPOT_ADS_MISSION*> AdsTables::GetSpotAdsMissions(const SPOT_ADS_PRESET* preset) const {
  std::vector<const SPOT_ADS_MISSION*> missions;
  if (!preset) return missions;
  for (const int32_t id : preset->_listMissioins)
    if (const auto* mission =
            data::firstWhere(_listSpotAdsMissions, [&](auto& row) { return row._id == id; }))
      missions.push_back(mission);
  return missions;
}
